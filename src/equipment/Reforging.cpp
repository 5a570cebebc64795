/*
 * Replaces a worn piece with a newly made one of the same slot, level, stars and quality. Reforge
 * checks the piece and the stones, makes pieces until one has the wanted affixes or the tries run
 * out, pays for those made and puts on the last. Until the payment is settled the old piece stays
 * worn, so an early return costs nothing.
 */
#include "equipment/Reforging.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "equipment/Price.h"
#include "model/QualityColor.h"
#include "model/World.h"

namespace {
constexpr int Source = 51;
constexpr float FirstLevel = 50;
constexpr Affix AttackAffixes[] = {&BaseItem::attack2, &BaseItem::hitRate, &BaseItem::crit};
constexpr Affix DefenceAffixes[] = {&BaseItem::defence2, &BaseItem::dodge, &BaseItem::maxHp2};

// Wanted affixes foreign to the slot's group are passed over, so one setting serves all slots: for
// trousers, a wish for crit and maxHp2 is met by maxHp2 alone. An empty list is met by any piece.
bool HasAll(const Equipment& piece, const std::vector<Affix>& wanted) {
    const auto& foreign = piece.WornAt() < Equipment::Trousers ? DefenceAffixes : AttackAffixes;
    return std::ranges::all_of(wanted, [&](Affix affix) { return piece.*affix > 0 || Has(foreign, affix); });
}

Piece MakeAnew(const Equipment& old) {
    constexpr int NoCloth = -1;
    return Equipment::CreatEquipment(old.WornAt(), numbers::ToInt(old.level), old.madein, NoCloth, false, old.Stars(),
                                     old.quality);
}

// Whether the piece can be reforged that many times. If not, tells the player why.
bool MayReforge(const Equipment& piece, int tries) {
    // The stones must cover all the tries, though a lucky find may use fewer.
    if (std::string refusal = ReforgeRefusal(piece); !refusal.empty())
        Game().ShowRollTip(refusal);
    else if (Held(ReforgeStone) < 1)
        Game().ShowTip("缺少 重铸石");
    else if (Held(ReforgeStone) < tries)
        Game().ShowTip("重铸石数量不足，请检查是否有多次重铸的设置");
    else
        return true;
    return false;
}
}

std::string ReforgeRefusal(const Equipment& piece) {
    if (piece.IsGod())
        return "终极装备无法重铸";
    if (piece.lockItem)
        return "装备已经上锁";
    if (piece.suit > 0)
        return "套装需要分解才可以重铸";
    return piece.level < FirstLevel ? "50级以上的装备才可以重铸" : "";
}

std::string ReforgeQuestion(const Equipment& piece, int tries) {
    bool loses = piece.intensifyLV > 0 || piece.inscription > 0 || piece.Organ() > 0;
    return "是否要重铸" + GetQualityColor(piece) + numbers::Text(tries) + "次" +
           (loses ? "\n<color=red>重铸会失去强化、刻铭和神佑</color>" : "") +
           Footnote({{ReforgeStone, static_cast<double>(tries)}});
}

Piece Reforge(const Piece& old, const ReforgeOrder& order) {
    if (!StillWorn(old->WornAt(), old) || !MayReforge(*old, order.tries))
        return nullptr;
    Piece piece;
    bool found = false;
    int made = 0;
    // The count includes the piece that ends the search: with 10 tries and a match on the third,
    // made is 3. Without wanted affixes all tries are used, and each piece replaces the one
    // before.
    for (; made < order.tries && !found; made++) {
        piece = MakeAnew(*old);
        if (!piece) { // the table has no row for its level
            Game().ShowTip("该装备无法重铸");
            return nullptr;
        }
        found = order.wanted && HasAll(*piece, *order.wanted);
    }
    // With no tries at all there is no piece, and nothing is paid or replaced. The payment comes
    // after the loop because the number of stones is known only then.
    if (!piece || !Paying({{ReforgeStone, static_cast<double>(made)}}).Settle(Source))
        return nullptr;
    ReplaceWorn(piece);
    if (found)
        Game().ShowTip("恭喜你！\n过滤条件达成！");
    Game().ShowRollTip("重铸成功！共" + numbers::Text(made) + "次");
    Game().SaveGame(false);
    return piece;
}
