/*
 * Makes pieces and treasures and raises their values. CreatEquipment draws a grade and a slot,
 * takes its numbers from the table row for the level, and deals out affixes; AddStar and
 * RaiseTreasure later change a piece in place, so whoever holds it sees the new values. The combat
 * power in `ce` is stored, not computed on demand, so each of these paths ends its changes by
 * calling GetCE again. An affix is handled as a pointer to a field, which lets one loop deal with
 * all of them.
 */
#include "partner/Pieces.h"
#include "engine/DateTime.h"
#include "engine/Random.h"
#include "model/Brief.h"
#include "model/Calendar.h"
#include "model/Factors.h"
#include "partner/Growth.h"
#include "partner/Words.h"

namespace partner {
namespace {

constexpr int HighestRoll = 9999;

struct Grade {
    int upToRoll, quality;
    float factor;
    std::size_t affixes;
};
// Must stay sorted by `upToRoll` and end with the highest roll, since CreatEquipment searches it
// with lower_bound. Of 9999 rolls, 100 give quality 5, the next 500 quality 4, then 1000, 2000 and
// the remaining 6399.
constexpr Grade Grades[] = {
    {100, 5, 2.33F, 6}, {600, 4, 1.94F, 4}, {1600, 3, 1.61F, 3}, {3600, 2, 1.28F, 2}, {HighestRoll, 1, 1, 1}};

// An affix is a field of the piece. Only the one that lowers the level needed to wear it isn't a float, so it is null.
using Affix = float Equipment2::*;
constexpr Affix WearLevel = nullptr;

// All affixes, in the order in which stars add them.
constexpr std::pair<Affix, const char*> Affixes[] = {
    {&Equipment2::attack, "攻击+"},      {&Equipment2::attackPoint, "力量"},  {&Equipment2::hpPoint, "体力"},
    {&Equipment2::defencePoint, "耐力"}, {&Equipment2::defence, "防御"},      {&Equipment2::maxHp, "生命上限"},
    {&Equipment2::finalHit, "最终伤害"}, {&Equipment2::allPoint, "所有属性"}, {WearLevel, "穿戴等级-"}};

// The null affix must be caught before `.*`, as reading through a null member pointer is
// undefined. Give does the same.
float ValueOf(const Equipment2& piece, Affix affix) {
    return affix == WearLevel ? static_cast<float>(piece.lvReduce) : piece.*affix;
}

void Give(Equipment2& piece, Affix affix, const Equipment2& row) {
    if (affix == WearLevel)
        piece.lvReduce = row.lvReduce;
    else
        piece.*affix = row.*affix;
}

// Returns at least `wanted` affixes to draw from, as long as that is no more than all nine. The
// usual pool has five, or six for the attack group. The best grade wants six, so outside the
// attack group it draws from the full list.
std::vector<Affix> PoolOf(const Slot& slot, std::size_t wanted) {
    std::vector<Affix> pool{&Equipment2::attackPoint, &Equipment2::hpPoint, &Equipment2::defencePoint,
                            &Equipment2::allPoint, slot.group->affix};
    if (slot.group == &AttackGroup)
        pool.push_back(&Equipment2::finalHit);
    if (pool.size() >= wanted)
        return pool;
    pool.clear();
    for (auto [affix, label] : Affixes)
        pool.push_back(affix);
    return pool;
}

std::size_t RolledSlot(int roll) {
    // The slot with the highest selector that the roll reaches wins; if it reaches none, all count
    // as 0 and the first slot is taken. A slot's own selector leads back to it as long as no other
    // is exactly one higher.
    auto selectorIfReached = [roll](const Slot& slot) { return slot.selector - 1 <= roll ? slot.selector : 0; };
    return static_cast<std::size_t>(std::ranges::max_element(Slots, {}, selectorIfReached) - std::begin(Slots));
}

Piece NewPiece(PlayerCopy& pc, const std::string& made) {
    constexpr std::int64_t TicksPerSecond = 10'000'000;
    auto piece = std::make_shared<Equipment2>();
    // The counter keeps ids apart when several pieces are made at the same moment.
    piece->id = Text((ServerTime() - DateTime()) * TicksPerSecond) + "-" + Text(pc.log.makeECount++);
    piece->made = made;
    return piece;
}

std::string AddAffix(Equipment2& piece, const Equipment2& row) {
    // Takes the first affix that the piece lacks, where a value of 0 or less counts as lacking. A
    // piece with attack and strength but no `hpPoint` gets that one. With every affix present it
    // returns "" and changes nothing.
    for (auto [affix, label] : Affixes)
        if (ValueOf(piece, affix) <= 0) {
            Give(piece, affix, row);
            float value = ValueOf(piece, affix);
            return label + (affix == &Equipment2::finalHit ? InPercent(value) : StatText(value));
        }
    return "";
}

std::string RaiseBase(Equipment2& piece) {
    constexpr const char* GainOfStar[] = {"25%", "31%", "39%"}; // +25% each time, in terms of the value without stars
    const SlotGroup& group = *Slots[SlotOf(piece).value()].group;
    piece.*group.base *= 1.25F;
    // Expects the star count already raised and even: 2, 4 and 6 pick the three texts. An eighth
    // star would need a fourth.
    return std::string("基础") + group.name + "+" + GainOfStar[piece.star / 2 - 1];
}

void SetTreasureLevel(Equipment2& treasure, const PartnerTables& tables, int level) {
    const Equipment2& row = NearestRow(tables.treasures, level).values;
    treasure.level = level;
    treasure.icon = "F11" + Text(level / 10);
    treasure.nick = row.nick;
    treasure.baseAttack = row.baseAttack;
    // Every value is overwritten, not added to, so nothing is left over from the level before.
    for (auto [affix, label] : Affixes)
        Give(treasure, affix, row);
    treasure.ce = GetCE(treasure);
}

}

std::optional<std::size_t> SlotOf(const Equipment2& piece) {
    // Matches the text in `area`. A piece whose area names no slot gives nullopt, on which a
    // caller's value() would throw.
    for (std::size_t slot = 0; slot < std::size(Slots); slot++)
        if (piece.area == Slots[slot].area)
            return slot;
    return std::nullopt;
}

// A point of `allPoint` counts three times: as 2 attack, 1 defence and 10 life. Final damage,
// skill hit and the lowered wearing level don't count.
float GetCE(const Equipment2& piece) {
    return CombatPower(piece.baseAttack + piece.attack + 2 * (piece.allPoint + piece.attackPoint),
                       piece.baseDefence + piece.defence + piece.allPoint + piece.defencePoint,
                       piece.baseHP + piece.maxHp + 10 * (piece.allPoint + piece.hpPoint));
}

// A selector of 0 leaves grade and slot to chance; any other fixes the slot and gives the best
// grade. Returns null when the table has no row for the level.
Piece CreatEquipment(Partner& p, const std::string& made, int level, int selector) {
    constexpr int LastPicture = 500, PicturesRepeat = 400;
    const Equipment2* row = RowAt(p.tables.equiplist, level / 10);
    if (!row)
        return nullptr;
    // Finds the first grade whose limit is not below the roll: 350 passes 100 and stops at 600, so
    // quality 4. The fixed roll of 1 lands on the best grade.
    const Grade& grade =
        *std::ranges::lower_bound(Grades, selector ? 1 : Random::Whole(1, HighestRoll), {}, &Grade::upToRoll);
    std::size_t place = RolledSlot(selector ? selector : Random::Whole(1, HighestRoll));
    const Slot& slot = Slots[place];

    Piece piece = NewPiece(p.pc, made);
    piece->quality = grade.quality;
    piece->area = slot.area;
    piece->level = row->level;
    piece->nick = row->nick + slot.area;
    // The slot's number, then the picture's. Above level 500 the pictures start again: 510 uses
    // that of 110.
    piece->icon = std::to_string(place + 1) + Text(level > LastPicture ? level % PicturesRepeat : level);
    (*piece).*slot.group->base = grade.factor * (slot.factor * row->*slot.group->affix);
    if (Random::Whole(0, 99) < slot.skillChance)
        piece->skillHit = row->skillHit;
    auto pool = PoolOf(slot, grade.affixes);
    for (std::size_t given = 0; given < grade.affixes; given++) {
        auto drawn = pool.begin() + Random::Whole(0, static_cast<int>(pool.size()) - 1);
        Give(*piece, *drawn, *row);
        // A drawn affix leaves the pool, so that no draw is wasted on it again.
        pool.erase(drawn);
    }
    piece->ce = GetCE(*piece);
    return piece;
}

void AddStar(Partner& p, Equipment2& piece) {
    if (piece.star >= MostStars)
        return p.world.ShowTip("星级已经升至最高！");
    piece.star++;
    // Even stars raise the base value and odd ones add an affix, so the first star brings an affix
    // and the second a higher base.
    std::string gain = piece.star % 2 == 0
                           ? RaiseBase(piece)
                           : "成功增加一条词缀：" + AddAffix(piece, NearestRow(p.tables.equiplist, piece.level / 10));
    piece.ce = GetCE(piece);
    p.world.ShowToast("升星成功，当前星级为" + Red(Text(piece.star) + "星") + "\n" + Red(gain));
}

// Only makes the treasure, at level 1; putting it into its slot is up to the caller.
Piece CreatArtifact(Partner& p) {
    Piece treasure = NewPiece(p.pc, "系统");
    treasure->quality = 1;
    treasure->area = Slots[TreasureSlot].area;
    SetTreasureLevel(*treasure, p.tables, 1);
    return treasure;
}

// The price stands in the row of the present level, but the next row must exist: going from 12 to
// 13 needs row 13 and costs what row 12 says. Without a next row there is no price.
std::optional<int> TreasureCost(const Partner& p) {
    int level = p.pc.equipList[TreasureSlot]->level;
    if (!RowAt(p.tables.treasures, level + 1))
        return std::nullopt;
    return NearestRow(p.tables.treasures, level).cost;
}

void RaiseTreasure(Partner& p) {
    Equipment2& treasure = *p.pc.equipList[TreasureSlot];
    // A slot without a treasure holds a blank piece, recognised by its empty area.
    if (treasure.area.empty())
        return p.world.ShowTip("还没有此装备");
    auto cost = TreasureCost(p);
    if (!cost)
        return p.world.ShowTip(AtTheTop);
    if (std::int64_t held = p.bag.Count(ids::Crystal); held < *cost)
        return p.world.ShowTip("材料不足，需要" + Red(Text(held) + "/" + Text(*cost)) + "个" +
                               GetQualityColor(CatalogueItem(ids::Crystal)) + InTheShop);
    p.bag.AddItem(ids::Crystal, -*cost);
    SetTreasureLevel(treasure, p.tables, treasure.level + 1);
    p.RefreshAndSave();
}

}
