/*
 * Raises a role with the game's own calls and fills in from the progress sheet what the player
 * would have done besides levelling. The constructor makes the role the current player and this
 * object the world, and the destructor clears both, so two of these objects can't be in use side
 * by side. GrowTo goes through levels, breakthroughs, pieces, hearts and accessories in turn and
 * ends with Tend, which recalculates the role's values. WearSet and WearFinds both pass a piece
 * through Intensify before it is worn.
 */
#include "GrowingRole.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/LoadConfig.h"
#include <algorithm>

namespace {

constexpr int Slots = 8;         // that found pieces are worn in
constexpr int FirstSetFrom = 10; // below, the village head's gifts serve
constexpr int FirstGems = 30;
constexpr int LastFoundLevel = 250;
constexpr int HighestCap = 999; // after all breakthroughs

// Above the last found pieces, each tier has a row of its own; the first is worn from level 255 on.
int RowOf(int level) {
    constexpr int firstTier = 36, firstTierLevel = 305, levelsOfTier = 50;
    // Levels below 305 share row 35. From there a row lasts 50 levels: 354 still gives 36, 355
    // gives 37, and 430 gives 36 + 125 / 50 = 38.
    return level < firstTierLevel ? firstTier - 1 : firstTier + (level - firstTierLevel) / levelsOfTier;
}

}

GrowingRole::GrowingRole(const Sheet& progress) : role(std::make_shared<Player>()), progress(progress) {
    World::Set(this);
    Player::current = role;
    constexpr float stacks = 500; // once the role has entered
    role->log->maxItemBagCount = stacks;
    role->log->signlist.push_back("2023-11-14 10:00"); // its birthday
    LoadConfig::instance->LoadSkill(*role, true);
    role->BaseEquipmentInit(true);
    constexpr int sword = 2, giftLevel = 260;
    bag.Wear(Equipment::Customized(sword, giftLevel));
}

GrowingRole::~GrowingRole() {
    Player::current.reset();
    World::Set(nullptr);
}

void GrowingRole::GrowTo(int level) {
    // Goes up one level at a time so that Levelup runs for each of them. A role that is already
    // higher stays as it is.
    while (role->level < level) {
        role->level++;
        role->Levelup();
    }
    // Without the limit of HighestCap, a level above 999 would keep this loop stepping past the
    // last breakthrough.
    while (role->LevelCap() < std::min(level, HighestCap))
        role->rb = static_cast<Rebirth>(static_cast<int>(role->rb) + 1);
    if (level >= FirstSetFrom)
        WearSet();
    for (int i = 1; i <= 9; i++)
        role->HeartAt(i).SetCurrentLevel(std::floor(Done("hearts")));
    if (int accessories = static_cast<int>(Done("accessories")); accessories >= 10) {
        role->BaseHiddenWeapon(accessories);
        role->BaseArmor(accessories);
        role->BaseMounts(accessories);
    }
    // Comes last, because the recalculation in it has to follow the pieces, hearts and accessories
    // set above.
    Tend();
}

void GrowingRole::Tend() {
    if (role->level >= FirstGems)
        RaiseGems();
    role->pc.attack = Done("partner_attack");
    role->pc.defence = Done("partner_defence");
    role->pc.maxHp = Done("partner_life");
    role->CalculateBaseAttribute();
}

void GrowingRole::WearFinds() {
    auto found = bag.equipmentList; // the bag changes on the way
    for (const auto& piece : found) {
        // Looked up anew for each find, so a second piece for the same slot has to beat whatever
        // the slot holds by then. An empty slot takes any piece that the role's level allows; one
        // of equal ce is sold.
        const auto& worn = role->equipmentlist[static_cast<std::size_t>(piece->madeType)];
        if (piece->level > role->level || (worn && worn->ce >= piece->ce)) {
            Equipment::Recovery(piece, false, false);
            continue;
        }
        Intensify(*piece);
        bag.Wear(piece);
    }
}

bool GrowingRole::Take(const std::string& item) {
    auto stack = bag.FindItem(item);
    return stack && bag.AddItem(stack.get(), false, 1, 0);
}

// Reads the row for the level that the role has at the moment of the call, so the level must be
// final before anything here is asked for.
float GrowingRole::Done(std::string_view what) const {
    return numbers::ToFloat(AsNumber(progress.At(progress.PlaceOf(role->level), what)));
}

// A piece for each slot, of the highest kind the role may wear. Luck decides its affixes: the middle one of several.
void GrowingRole::WearSet() {
    constexpr int tries = 9;
    // Seeding by level makes the draws repeatable: the same level starts from the same luck.
    Random::Seed(static_cast<std::uint64_t>(role->level));
    int stars = static_cast<int>(Done("stars"));
    for (int slot = 0; slot < Slots; slot++) {
        std::vector<std::shared_ptr<Equipment>> found;
        while (found.size() < tries) {
            std::shared_ptr<Equipment> piece;
            if (int level = static_cast<int>(role->level); level > 255)
                piece = Equipment::CreatEquipment(slot, 10 * RowOf(level), "", level, true);
            else
                for (int made = std::min(LastFoundLevel, level / 10 * 10); made >= FirstSetFrom; made -= 10) {
                    // Tries the highest kind first and goes down by tens until the role may wear
                    // the piece. At level 237 it begins with 230, then 220; at 255 it begins with
                    // 250.
                    piece = Equipment::CreatEquipment(slot, made, "", 0, false, stars, Done("quality"));
                    if (piece->level <= role->level)
                        break;
                    // Cleared so that a piece too high for the role isn't taken for a find when
                    // the loop runs out.
                    piece.reset();
                }
            if (!piece)
                break;
            found.push_back(piece);
        }
        if (found.empty())
            continue;
        // Of nine pieces, this puts the one with the fifth lowest ce at index 4, without sorting
        // the others fully.
        std::nth_element(found.begin(), found.begin() + tries / 2, found.end(),
                         [](const auto& a, const auto& b) { return a->ce < b->ce; });
        const auto& piece = found[tries / 2];
        Intensify(*piece);
        bag.AddEquipment(piece, true);
        bag.Wear(piece);
    }
}

// Multiplies the values that the piece has now, so a second call on the same piece would compound:
// a factor of 1.5 would become 2.25. The row is the sheet's number plus 2, so 10 reads row 12.
void GrowingRole::Intensify(Equipment& piece) const {
    constexpr int rowOfZero = 2;
    float factor = LoadConfig::instance->Level(rowOfZero + static_cast<int>(Done("intensify")))->intensifyValue;
    piece.SetIntensifyAttack(piece.IntensifyAttack() * factor);
    piece.SetIntensifyDefence(piece.IntensifyDefence() * factor);
    piece.SetIntensifyHitrate(piece.IntensifyHitrate() * factor);
    piece.SetIntensifyDodge(piece.IntensifyDodge() * factor);
    piece.intensifyHp *= factor;
    piece.intensifyCrit *= factor;
}

// The gems set at level 30, each of the grade the player has composed since.
void GrowingRole::RaiseGems() {
    constexpr int idsOfKind = 1000;
    for (int slot = 0; slot < 12; slot++)
        for (Item& hole : role->HoleList(slot)) {
            // The thousands of an id are the kind and the rest is the grade: 3005 has kind 3, and
            // with grade 7 on the sheet it becomes 3007.
            int kind = numbers::ParseInt(hole.id) / idsOfKind;
            if (auto gem = GetItem(numbers::Text(kind * idsOfKind + static_cast<int>(Done("gems"))), 1)) {
                hole = *gem;
                // The line above replaces the whole item, so the mark has to be set after it.
                hole.use = true;
            }
        }
}

std::int64_t GrowingRole::Now() {
    constexpr std::int64_t start = 1'700'000'000;
    // Time stands still until somebody moves `now`; fractions of a second are cut off.
    return start + static_cast<std::int64_t>(now);
}

void GrowingRole::ChangeArt() {
    role->art = Art::TianShan;
    role->InitArt();
    role->GetMainAttribute();
}
