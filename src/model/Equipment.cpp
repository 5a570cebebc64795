/*
 * Makes pieces of equipment, sells them and computes their power and bonuses. CreatEquipment rolls
 * a grade, fills the base values from the row of the level, starts the intensified values from
 * these, then rolls the affixes and computes the power last, as each step uses the ones before.
 * Customized makes a gift with fixed values and puts it in the current role's bag. Recovery turns
 * a piece in that bag into gold and returns part of the materials. The slot number, kept as
 * madeType, links a piece to its table row, its place on the body and its gems.
 */
#include "model/Equipment.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/RecordCode.h"
#include "engine/Strings.h"
#include "model/ItemNames.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/PowerWithoutGems.h"
#include "model/QualityColor.h"
#include "model/World.h"

LARGE_RECORD_CODE(Equipment)

namespace {

constexpr int LowestLevel = 10;
constexpr int MostStars = 9;
// Applies to found or crafted pieces only; Customized leaves it out.
constexpr float BaseFactor = 1.67f;

struct Slot {
    const char *name, *laterName, *giftName;
    int levelOffset;          // added to the level that the piece is made for
    float factor, giftFactor; // factors of its main values: for found or crafted pieces, and for gifts
};
// The index is the slot number that madeType saves, so rows must keep their places. The slots
// before Equipment::Trousers are for attack, the others for defence.
constexpr Slot Slots[] = {
    {"戒指", "戒指", "戒指", 5, 1, 1},       {"护符", "护符", "护符", 5, 1, 1},
    {"长剑", "长剑", "宝剑", 0, 4, 4},       {"项链", "项链", "项链", 8, 1, 1},
    {"裤", "短裤", "裤子", 6, 1.26f, 1.61f}, {"衣", "铠甲", "衣服", 8, 1.75f, 2.57f},
    {"帽", "战盔", "头盔", 2, 1.15f, 1.35f}, {"鞋", "战靴", "鞋子", 4, 1, 1},
};

struct Grade {
    float below; // star rolls below this get the grade
    int stars;
    float quality;
};
// Sorted by rising bound, as the first match wins: a roll of 30 is not below 24 but below 40,
// which gives 7 stars. The last bound lies above any roll, so the search always finds a row.
constexpr Grade Grades[] = {{16, 9, 1.28f},   {24, 8, 1.13f},   {40, 7, 1.01f},   {200, 6, 0.89f}, {500, 5, 0.83f},
                            {1100, 4, 0.77f}, {3000, 3, 0.71f}, {5000, 2, 0.68f}, {1e9f, 1, 0.65f}};

Grade RollGrade(int materials, bool god) {
    if (god)
        return Grades[0];
    // More materials shorten the range of the roll, which leaves out the low grades: with five, 9
    // stars take 16 of 500 instead of 16 of 10000, and fewer than 5 stars are out of reach. Zero
    // and one material make no difference.
    constexpr float bounds[] = {10000, 10000, 5000, 3000, 1100, 500};
    // A count outside the table rolls over the full range. This also happens when CreatEquipment
    // gets a level in place of the count.
    float roll = Random::Real(0, materials >= 0 && materials <= 5 ? bounds[materials] : 10000);
    return *std::find_if(std::begin(Grades), std::end(Grades), [&](const Grade& grade) { return roll < grade.below; });
}

// A bonus that a piece may have besides its base values. A Blank gives nothing, but may be removed in place of a real
// one.
enum class Affix { Blank, Attack, Hitrate, Crit, Defence, Life, Dodge, Strength, Stamina, Health, Agility, AllPoints };
using Affixes = std::vector<Affix>;

// The sum of the three groups in AssignAtt: 5 blanks, 3 for attack or defence and 5 for points. It
// must change with them, as the removal counts down from it.
constexpr std::size_t AllAffixes = 13;

std::size_t RollKeptAffixes() {
    constexpr std::pair<int, int> bands[] = {{50, 3},   {150, 4},  {450, 5},   {1450, 6},  {3450, 7},
                                             {6550, 8}, {8550, 9}, {9550, 10}, {9850, 11}, {10000, 12}};
    // Both ends are included, so the 15 values from 10000 on pass all bands and keep everything. A
    // roll of 1000 is below 1450 and keeps 6.
    int roll = Random::Whole(0, 10014);
    for (auto [below, kept] : bands)
        if (roll < below)
            return kept;
    return AllAffixes;
}

// Rolls the affixes of a piece, from three groups of which each keeps at least one.
Affixes AssignAtt(bool attack, bool god) {
    using enum Affix;
    // The blanks take part in the removal like the rest, so the number of real affixes varies even
    // for the same count kept.
    Affixes groups[] = {Affixes(5, Blank),
                        attack ? Affixes{Attack, Hitrate, Crit} : Affixes{Defence, Life, Dodge},
                        {Strength, Stamina, Health, Agility, AllPoints}};
    std::size_t kept = god ? AllAffixes : RollKeptAffixes();
    // This ends only if at least 3 may stay, one for each group; the smallest count in
    // RollKeptAffixes is 3.
    for (std::size_t left = AllAffixes; left > kept;) {
        Affixes& group = groups[Random::Whole(0, 2)];
        // A group down to its last affix is passed over without counting, and another group is
        // drawn.
        if (group.size() < 2)
            continue;
        group.erase(group.begin() + Random::Whole(0, static_cast<int>(group.size()) - 1));
        left--;
    }
    Affixes affixes;
    for (const Affixes& group : groups)
        affixes.insert(affixes.end(), group.begin(), group.end());
    return affixes;
}

// The whole bonus of each blessing level.
const std::array<float, 502>& BlessingSums() {
    // Built at the first call and kept, since each entry needs the sum of all before it.
    static const auto sums = [] {
        std::array<float, 502> sums{};
        for (int level = 0; level <= 500; level++) {
            int percent = Equipment::ReduceStone(level) / 2; // rounded down
            // Level 0 costs 61 stones, so its step is 30 * 0.01 = 0.3. Above 210 the step grows
            // evenly instead of by powers: 315 at level 211, 330 at 212.
            float step = level <= 210 ? percent * 0.01f : 15.f * level - 2850;
            // The entry n holds the steps of the levels 0 to n - 1, so entry 0 is 0 and 501 levels
            // need 502 entries.
            sums[level + 1] = sums[level] + step;
        }
        return sums;
    }();
    return sums;
}

// Sets the intensified values to the base values, from which intensifying goes on.
void StartIntensified(Equipment& piece, int slot, float defenceFactor) {
    // The base values must be set before this, as they are copied here. The factor reaches the
    // defence only; attack pieces ignore it.
    if (slot < Equipment::Trousers) {
        piece.SetIntensifyAttack(piece.baseAttack);
        piece.SetIntensifyHitrate(piece.baseHitrate);
        piece.SetIntensifyDodge(piece.baseDodge);
    } else {
        piece.SetIntensifyDefence(defenceFactor * piece.baseDefence);
        piece.intensifyHp = piece.baseHp;
    }
}

float GemWeight(std::string_view name) {
    constexpr std::pair<std::string_view, float> weights[] = {
        {"生命宝", 0.05f},  {"体力宝", 2.22f}, {"身法宝", 5},   {"力量宝", 2.22f}, {"耐力宝", 2.22f},
        {"攻击宝", 0.27f},  {"防御宝", 0.27f}, {"攻石", 2.22f}, {"防石", 3.04f},   {"命中宝", 0.25f},
        {"暴击宝", 33.33f}, {"闪避宝", 0.74f}, {"晶石", 2.86f},
    };
    // The first part found in the name decides.
    for (auto [part, weight] : weights)
        if (Contains(name, part))
            return weight;
    // A gem of an unlisted kind adds nothing to the power.
    return 0;
}

void SetBaseValues(Equipment& piece, int slot, const EquipmentLine& line) {
    const Slot& kind = Slots[slot];
    const float q = piece.quality;
    if (slot < Equipment::Necklace)
        piece.baseAttack = line.attack * kind.factor * q * BaseFactor;
    else if (slot == Equipment::Necklace) {
        piece.baseHitrate = line.hitrate * q * BaseFactor;
        // Unlike the hit rate, the dodge depends neither on the quality nor on BaseFactor.
        piece.baseDodge = line.dodge;
    } else {
        // The defence is cut to a whole number before the factors apply, so the result itself may
        // have a fraction.
        piece.baseDefence = q * (kind.factor * std::trunc(line.defence)) * BaseFactor;
        piece.baseHp = kind.factor * line.hp * q * BaseFactor;
    }
}

void SetAffixes(Equipment& piece, const Affixes& affixes, const EquipmentLine& line) {
    using enum Affix;
    auto rolled = [&](Affix affix, float value) {
        // Each real affix occurs once at most, so the count only tells whether it was rolled. One
        // that wasn't sets its field to 0.
        return std::ranges::count(affixes, affix) ? value * piece.quality : 0;
    };
    piece.attack2 = rolled(Attack, line.attackAffix);
    piece.hitRate = rolled(Hitrate, line.hitrateAffix);
    piece.crit = rolled(Crit, line.critAffix);
    piece.defence2 = rolled(Defence, line.defenceAffix);
    piece.maxHp2 = rolled(Life, line.hpAffix);
    piece.dodge = rolled(Dodge, line.dodgeAffix);
    piece.strongPoint = rolled(Strength, line.strongPoint);
    // Strength, stamina and health share one column of the row.
    piece.staminaPoint = rolled(Stamina, line.strongPoint);
    piece.healthPoint = rolled(Health, line.strongPoint);
    piece.bodyPoint = rolled(Agility, line.bodyPoint);
    piece.allPoint = rolled(AllPoints, line.allPoint);
}

}

std::shared_ptr<Equipment> Equipment::CreatEquipment(int slot, int lv, const std::string& made, int mq, bool god,
                                                     int star, float qq) {
    // One row serves ten levels: 130 to 139 all use row 13.
    const EquipmentLine* line = LoadConfig::instance->EquipmentRow(lv / 10);
    if (lv < LowestLevel || !line || slot < 0 || slot >= static_cast<int>(std::size(Slots)))
        return nullptr;

    auto piece = std::make_shared<Equipment>();
    piece->madein = made;
    Grade grade = RollGrade(mq, god);
    // A star other than -1 replaces the rolled grade, and its quality comes from qq.
    if (star != -1)
        grade = {0, star, qq};
    piece->GetQualityName(grade.stars);
    // A god piece gets a fixed 5% more, such as 1.28 * 1.05 = 1.344; others vary by 0.05% at most.
    piece->quality = grade.quality * (god ? 1.05f : Random::Real(0.9995f, 1.0005f));

    SetBaseValues(*piece, slot, *line);
    // The slot's factor is already in the base defence, hence 1 here.
    StartIntensified(*piece, slot, 1);

    // A quality out of bounds, which a reforged older piece may have, counts as a low one.
    if (piece->quality > 1.5f || piece->quality < 0.6f)
        piece->quality = Random::Real(0.61f, 0.7f);
    // The base values were computed with the quality as given; a replaced quality counts for the
    // affixes and for what is derived later, such as the price.
    SetAffixes(*piece, AssignAtt(slot < Trousers, god), *line);

    constexpr int firstLevelAsMaterial = 6;
    const Slot& kind = Slots[slot];
    // mq has two meanings: up to 5 it is the number of materials, from 6 on the level of the piece
    // itself.
    bool levelGiven = mq >= firstLevelAsMaterial;
    // Without a given level, a necklace made for 137 gets 130 + 8 = 138.
    piece->level = levelGiven ? mq : lv / 10 * 10 + kind.levelOffset;
    piece->type = levelGiven ? kind.laterName : kind.name;
    piece->madeType = slot;
    piece->nickName = piece->oldName = line->name + piece->type;
    piece->bigtype = 1;
    // This needs all values set. The shop state leaves out the gems that the role wears in this
    // slot.
    piece->GetCe(ItemState::MBShop);
    piece->id = GetID();
    return piece;
}

// Nothing is rolled here: the gift has quality 1 and every affix of its kind in full. Unlike
// CreatEquipment it needs a current role, whose bag receives the piece. An unknown slot or a level
// without a row gives null, and the bag stays as it is.
std::shared_ptr<Equipment> Equipment::Customized(int slot, int lv) {
    const EquipmentLine* line = LoadConfig::instance->EquipmentRow(lv / 10);
    if (!line || slot < 0 || slot >= static_cast<int>(std::size(Slots)))
        return nullptr;

    auto piece = std::make_shared<Equipment>();
    constexpr int giftStars = 5, levelOfGiftRow = 260;
    piece->GetQualityName(giftStars);
    piece->quality = 1;

    const Slot& kind = Slots[slot];
    if (slot < Trousers) {
        if (slot < Necklace)
            piece->baseAttack = line->attack * kind.giftFactor;
        else
            piece->baseHitrate = line->hitrate, piece->baseDodge = line->dodge;
        piece->attack2 = line->attackAffix;
        piece->hitRate = line->hitrateAffix;
        piece->crit = line->critAffix;
    } else {
        // The gift factor is not in the base defence; StartIntensified applies it to the
        // intensified value below.
        piece->baseDefence = std::trunc(line->defence);
        piece->baseHp = line->hp;
        piece->defence2 = line->defenceAffix;
        piece->maxHp2 = line->hpAffix;
        piece->dodge = line->dodgeAffix;
    }
    StartIntensified(*piece, slot, kind.giftFactor);
    piece->strongPoint = piece->healthPoint = piece->staminaPoint = line->strongPoint;
    piece->bodyPoint = line->bodyPoint;
    piece->allPoint = line->allPoint;

    piece->type = kind.giftName;
    piece->madeType = slot;
    piece->nickName = piece->oldName = line->name + piece->type;
    piece->bigtype = 1;
    piece->GetCe(ItemState::MBShop);
    // The level counts from 260: a helmet made for 270 gets 270 + 2 - 260 = 12.
    piece->level = lv + kind.levelOffset - levelOfGiftRow;
    piece->id = GetID();
    Player::current->bag.AddEquipment(piece, true);
    return piece;
}

// All refusals come before the first change, so a refused piece costs and pays nothing. The caller
// must keep its own pointer to the piece, because it is still read after it has left the bag. With
// `save` off, a batch can sell many pieces without saving after each.
bool Equipment::Recovery(const std::shared_ptr<Equipment>& piece, bool log, bool save) {
    constexpr int Sold = 148, StonesBack = 69, StarBack = 152;
    constexpr int FirstWithStones = 8, StonesKept = 3;
    constexpr auto StarStoneId = "6001249";
    World& world = Game();
    std::string refusal;
    const auto& owned = Player::current->bag.equipmentList;
    // Looking for the piece in the bag also prevents a second payment, as a sold piece is no
    // longer there.
    if (piece->count < 0 || std::ranges::find(owned, piece) == owned.end())
        refusal = "不存在的物品";
    else if (piece->lockItem)
        refusal = piece->nickName + " 已加锁，解锁后可继续操作";
    else if (piece->suit != 0)
        refusal = piece->nickName + " 已制作为套装，分解后可继续操作";
    else if (piece->IsGod())
        refusal = "终极装备不能出售";
    if (!refusal.empty()) {
        // A refusal is shown even when `log` is off.
        world.ShowRollTip(refusal);
        return false;
    }

    // Quality 1.01 at level 138 gives 13938 gold. The price stays on the piece, where
    // SellEquipment reads it for its total.
    piece->sellingPrice = piece->quality * piece->level * 100;
    Player::current->AddGold(piece->sellingPrice, Sold);
    if (log || World::selllog)
        world.ShowRollTip("出售" + piece->NewName() + GetQualityColor(*piece) + "获得金币  " +
                          ConvertNum2(piece->sellingPrice));
    Player::current->bag.AddEquipment(piece, false);

    auto giveBack = [&](const std::shared_ptr<Item>& item, int count, int source) {
        // The tip appears only if the bag took the item.
        if (item && Player::current->bag.AddItem(*item, true, count, source))
            world.ShowRollTip("获得" + item->nickName + "*" + numbers::Text(count));
    };
    // A piece at +8 returns 5 stones and one at +10 returns 7; below +8 nothing comes back.
    if (piece->intensifyLV >= FirstWithStones)
        giveBack(GetItem(IntensifyStone, ByName), numbers::ToInt(piece->intensifyLV) - StonesKept, StonesBack);
    if (piece->Stars() == MostStars)
        giveBack(GetItem(StarStoneId, ById), 1, StarBack);
    if (save)
        world.SaveGame(false);
    return true;
}

void Equipment::GetQualityName(int star) {
    // The text always has nine signs, such as ★★★☆☆☆☆☆☆ for 3, so pieces with equal stars have
    // equal texts. Clearing relies on this.
    star = std::clamp(star, 0, MostStars);
    qualityName.clear();
    for (int i = 0; i < MostStars; i++)
        qualityName += i < star ? "★" : "☆";
}

int Equipment::Stars() const {
    constexpr std::string_view star = "★";
    int stars = 0;
    // The search goes on by the length of the sign in bytes, as it takes more than one.
    for (std::size_t at = qualityName.find(star); at != qualityName.npos; at = qualityName.find(star, at + star.size()))
        stars++;
    return stars;
}

int Equipment::WornAt() const {
    return numbers::ToInt(madeType);
}

bool Equipment::IsGod() const {
    // The mark in the name is the only sign of such a piece, so a change of the name also changes
    // whether Recovery refuses it.
    return Contains(nickName, "の");
}

std::string Equipment::NewName() const {
    return intensifyLV > 0 ? "+" + numbers::Text(intensifyLV) : "";
}

void Equipment::GetCe(ItemState state) {
    // Starts afresh each time, so repeated calls don't add the gems twice.
    ce = PowerWithoutGems(*this);
    if (state != ItemState::OnBody || !Player::current)
        return;
    // Level 20 gives 1.2, so a 生命宝 gem with a hole1 of 100 adds 100 * 0.05 * 1.2 = 6.
    float heart = 1 + 0.01f * Player::current->heart9.CurrentLevel();
    for (const Item& gem : Player::current->HoleList(numbers::ToInt(madeType)))
        ce += gem.hole1 * GemWeight(gem.nickName) * heart;
}

float Equipment::GetOrgan() const {
    // The limits are the first and last index of the table, so a level beyond 501 gets the bonus
    // of 501.
    return BlessingSums()[std::clamp(Organ(), 0, 501)];
}

float Equipment::GetAdder(int organ) {
    float sum = 0;
    // Three levels give (1 + 1.01 + 1.02) / 100 = 0.0303; zero or less gives 0.
    for (int i = 0; i < organ; i++)
        sum += 1 + 0.01f * i;
    return sum / 100;
}

int Equipment::ReduceStone(int organ) {
    // The exponent grows by 1 every 125 levels: 61 at level 0, 61 * 61 = 3721 at 125. BlessingSums
    // derives its steps from this, so a change here also changes the bonuses.
    return numbers::ToInt(std::pow(61.f, 1 + 0.008f * organ));
}
