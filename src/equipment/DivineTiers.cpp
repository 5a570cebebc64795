/*
 * Raises worn god pieces along a fixed chain of names. NextTier finds the step from the piece's
 * name, TierRefusal tests the other worn pieces against it, and TierPrice derives the cost from
 * the step's place in the table. AskForTier puts the question, and RaiseTier repeats the tests,
 * pays, replaces the piece and saves, in that order.
 */
#include "equipment/DivineTiers.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/ItemNames.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr int Source = 1;
constexpr int WidestLead = 50; // levels above the lowest worn piece
constexpr auto Inherited = "\n\n<color=#00ff00>装备中的宝石、强化、铭刻、神佑和套装\n全部100%继承</color>";

// Each step takes the next row of the equipment table, and the next power of 1.61 for its price.
constexpr int FirstRowLevel = 360, FirstPower = 16;
// The order counts: a step's index sets both its price and the equipment row of the new piece, so
// a row inserted in the middle shifts both for all the steps after it.
constexpr TierStep Steps[] = {
    {"霸王", "咸鱼", 20, 305},    {"咸鱼", "天仙", 30, 355},    {"天仙", "金仙", 40, 405},
    {"金仙", "玄仙", 50, 455},    {"玄仙", "仙王", 60, 505},    {"仙王", "仙帝", 90, 555},
    {"仙帝", "超圣", 110, 605},   {"超圣", "绝圣", 120, 655},   {"绝圣", "霸圣", 130, 705},
    {"霸圣", "帝圣", 140, 755},   {"帝圣", "神圣", 150, 805},   {"神圣", "神帝", 160, 855},
    {"神帝", "至尊", 170, 905},   {"至尊", "主宰", 180, 955},   {"主宰", "天道", 200, 999},
    {"天道", "轮回", 210, 1049},  {"轮回", "往生", 220, 1099},  {"往生", "混沌", 230, 1149},
    {"混沌", "虚无", 240, 1199},  {"虚无", "远古", 250, 1249},  {"远古", "神魔", 260, 1299},
    {"神魔", "本源", 270, 1349},  {"本源", "神罚", 280, 1399},  {"神罚", "永恒", 290, 1449},
    {"永恒", "Zorva", 300, 1499}, {"Zorva", "乾坤", 310, 1549},
};

// Works by address, so the step must be a reference into Steps; a copy would give a meaningless
// index.
int IndexOf(const TierStep& step) {
    return static_cast<int>(&step - Steps);
}

// The lowest value among the worn main pieces. An empty slot counts as 0.
template <class Value>
int LowestWorn(Value value) {
    auto worn = WornMainPieces();
    // With a slot empty the result is 0 at once, which also keeps min from an empty range.
    if (std::ssize(worn) < MainSlots)
        return 0;
    return numbers::ToInt(std::invoke(value, std::ranges::min(worn, {}, value)));
}

std::string Terms(const TierStep& step) {
    return "消耗" + Listed(TierPrice(step), "+");
}

std::string Change(const Equipment& piece, const TierStep& step) {
    std::string name = GetQualityColor(piece);
    return "将" + name + "升级为" + Replace(name, step.from, step.to);
}

// Whether the piece can reach the next tier. If not, tells the player why.
bool MayRaise(const Equipment& piece) {
    return !Game().Refuses(TierRefusal(piece));
}
}

const TierStep* NextTier(const Equipment& piece) {
    // The first step whose `from` occurs in the name wins. The result points into Steps, as
    // IndexOf needs.
    auto step = std::ranges::find_if(Steps, [&](const TierStep& one) { return Contains(piece.nickName, one.from); });
    return piece.IsGod() && step != std::end(Steps) ? step : nullptr;
}

Price TierPrice(const TierStep& step) {
    constexpr int LastCheapPower = 19;
    int power = FirstPower + IndexOf(step);
    Price price = StonePrice(numbers::ToInt(std::pow(1.61F, static_cast<float>(power))));
    // The first four steps, powers 16 to 19, cost 5 each; the fifth has power 20 and costs 3 * 20
    // = 60.
    price.push_back({BlackGold, power <= LastCheapPower ? 5.0 : 3.0 * power});
    return price;
}

std::string TierRefusal(const Equipment& piece) {
    const TierStep* step = NextTier(piece);
    if (!step)
        return "该装备无法升级";
    if (int lowest = LowestWorn(&Equipment::organ); lowest < step->blessing)
        return "所有装备的神佑等级都大于等于" + numbers::Text(step->blessing) +
               "级才可以升级此装备，当前最低神佑等级为" + numbers::Text(lowest) + "级";
    // A step to level 355 needs every main piece at level 305 or more, since 355 - 305 is just the
    // widest lead.
    if (step->level - LowestWorn(&Equipment::level) > WidestLead)
        return "必须穿戴一套低等级的神装才能进阶更高等级的神装";
    return "";
}

void AskForTier(const Piece& piece) {
    if (!MayRaise(*piece))
        return;
    const TierStep& step = *NextTier(*piece);
    Game().Confirm(Terms(step) + "\n" + Change(*piece, step) + Inherited, [piece] { RaiseTier(piece); });
}

bool RaiseTier(const Piece& piece) {
    // The question may have stood open for a while, so the piece must still be worn and still pass
    // the tests. Only then is NextTier sure not to be null.
    if (!StillWorn(piece->WornAt(), piece) || !MayRaise(*piece))
        return false;
    const TierStep& step = *NextTier(*piece);
    if (!CanPay(TierPrice(step))) {
        Game().ShowTip(Terms(step) + "\n才能兑换" + Inherited);
        return false;
    }
    // Payment comes before the replacement, so a failed trade leaves the old piece worn.
    if (!Paying(TierPrice(step)).Settle(Source))
        return false;
    Piece raised = MakeGodPiece(piece->WornAt(), FirstRowLevel + 10 * IndexOf(step), step.level);
    Game().ShowRollTip(Terms(step) + "\n成功" + Change(*piece, step));
    ReplaceWornKeepingUpgrades(raised);
    // Saved after the replacement, so that the payment and the new piece are stored together.
    Game().SaveGame(false);
    Game().Stamp(SealKind::Success);
    Game().ShowTipALL("升级成功，得到" + GetQualityColor(*raised));
    return true;
}
