/*
 * Exchanges surplus goods in the bag for ingots, stones, sand or gems. Each exchange first checks
 * its conditions and refuses with a message, then works out the yield from the stacks as they are,
 * builds one Trade and settles it directly or through Conclude. The yield has to be calculated
 * before settling, since the trade changes the counts it rests on. Where a stack must end at an
 * exact count, SetExactly follows the settled trade.
 */
#include "equipment/Surplus.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Gems.h"
#include "model/ItemNames.h"
#include "model/MovedCounts.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <cmath>

namespace {
constexpr int Source = 1;

constexpr const char* Materials[] = {"宝石合成符", "重铸石", "玄铁重剑", "绣花针", "打狗棒",
                                     "强化石",     "精金石", "坦桑石",   "大魔石"};
constexpr float LastLevelWithoutRecycling = 300;
constexpr double MostRecyclingIngots = 1e9;

constexpr float FirstLevelForNotes = 430;
constexpr double IngotsPerIceStone = 73'000;

constexpr double StarStoneWorth = 28'888, IceStoneWorth = 72'888, StarStonesPerSet = 5;

bool Refuse(const std::string& why) {
    Game().ShowTip(why);
    return false;
}

// Filters a copy of the bag's list, so erasing here leaves the bag itself alone. A stack counts as
// a note if its name contains the word for ingots.
std::vector<std::shared_ptr<Item>> Notes() {
    auto notes = Player::current->bag.itemList;
    std::erase_if(notes, [](const auto& stack) { return !Contains(stack->nickName, "元宝"); });
    return notes;
}

// Adds to the trade what brings the bag's stack to that count.
void BringTo(Trade& trade, const char* item, double count) {
    // With 100 held and a count of 65 the trade takes 35; with 1 held and a count of 13 it gives
    // 12.
    double held = Held(item);
    if (count < held)
        trade.Take(item, held - count);
    else
        trade.Give(item, count - held);
}

// When asked to move more than 9.6 million of an item, the bag moves less, and what stays could be exchanged once more.
// So a stack that must end at an exact count is set to it.
void SetExactly(const char* item, double count) {
    // The found stack is dereferenced at once, so the bag must hold one. Both callers ensure this
    // by asking for a count of at least 1 after the trade has settled.
    Player::current->bag.FindItem(item)->SetCount(count);
}

bool ConvertStarStones(double stones) {
    // Exactly one lot is refused too: the stack must be larger than 27,333.
    if (Held(StarStone) <= StarStonesPerLot)
        return Refuse("玄星石不足，需要大于27333");
    // Only whole lots count, based on the number the bag really takes. 60,000 taken stones are 2
    // lots and yield 21,666, though all 60,000 are paid.
    double gained = std::trunc(TakenCount(stones) / StarStonesPerLot) * IceStonesPerLot;
    Trade trade = Paying({{StarStone, stones}});
    trade.Give(IceStone, gained);
    return Conclude(trade, Source,
                    "消耗" + numbers::Text(TakenCount(stones)) + "个玄星\n获得" +
                        numbers::Text(AddedCount(*Player::current, IceStone, gained)) + "个极冰石胆");
}
}

bool HasFullHearts(const Player& role) {
    constexpr float Top = 8192;
    // Hearts are numbered from 1. The highest level is a power of two, which a float holds
    // exactly, so comparing for equality works.
    for (int heart = 1; heart <= 9; heart++)
        if (role.HeartAt(heart).CurrentLevel() != Top)
            return false;
    return true;
}

bool IsMaterialRecyclingOpen() {
    return Player::current->level > LastLevelWithoutRecycling && Player::current->log->clearBag;
}

Price RecycledMaterials() {
    Price stacks;
    for (const char* material : Materials)
        stacks.push_back({material, Held(material)});
    return stacks;
}

double RecyclingIngots() {
    double total = 0;
    for (const char* material : Materials)
        total += Held(material);
    // The cap applies to the sum over all the materials, not to each stack.
    return std::min(total, MostRecyclingIngots);
}

bool RecycleMaterials() {
    if (!IsMaterialRecyclingOpen())
        return Refuse("300级以上每周可回收一次");
    // Read before the trade, which leaves a single piece of each material to count.
    double ingots = RecyclingIngots();
    Trade trade;
    for (const char* material : Materials) {
        // Each material must be there at least once, since one of each has to remain. A missing
        // one ends the loop before anything is settled.
        if (Held(material) < 1)
            return Refuse("缺少 " + ColouredName(material));
        BringTo(trade, material, 1);
    }
    trade.Give(Currency::Ingots, ingots);
    if (!trade.Settle(Source))
        return false;
    for (const char* material : Materials)
        SetExactly(material, 1);
    LogSetting& log = *Player::current->log;
    numbers::AddSaturating(log.clearYB, ingots);
    // Closes the gate that IsMaterialRecyclingOpen checks. It comes before SaveGame so that the
    // save includes it.
    log.clearBag = false;
    Game().UpdateTopUI(true, false);
    Game().ShowTip("回收成功，获得元宝" + ConvertNum2(ingots));
    Game().SaveGame(true);
    return true;
}

double NotesValue() {
    double value = 0;
    for (const auto& stack : Notes())
        value += static_cast<double>(stack->YBprice()) * TakenCount(stack->Count());
    return value;
}

bool ConvertNotes() {
    const std::string effect = "才可使用此功能，使用后将会把背包中的元宝票直接换成等价<color=orange>极冰石胆</color>";
    if (!HasFullHearts(*Player::current))
        return Refuse("心法满级" + effect);
    if (Player::current->level < FirstLevelForNotes)
        return Refuse("角色等级>=430" + effect);
    // The part that doesn't fill a whole stone is lost: notes worth 1,000,000,000 give 13,698
    // stones.
    double value = NotesValue(), stones = std::trunc(value / IngotsPerIceStone);
    if (value < LeastNotesValue)
        return Refuse("背包中元宝需要大于10亿才能使用此功能\n当前元宝：" + ConvertNum2(value) + "/10亿");
    Trade trade;
    for (const auto& stack : Notes())
        trade.Take(stack->nickName, stack->Count());
    trade.Give(IceStone, stones);
    return Conclude(trade, Source,
                    ConvertNum2(value) + "元宝 成功兑换极冰石胆*" +
                        numbers::Text(AddedCount(*Player::current, IceStone, stones)));
}

bool ResplitStones() {
    if (Held(StarStone) < 1 || Held(IceStone) < 1)
        return Refuse("背包中需要同时有玄星石和极冰石胆");
    double worth = Held(StarStone) * StarStoneWorth + Held(IceStone) * IceStoneWorth;
    // A set is worth 72,888 + 5 * 28,888 = 217,328. With 100 玄星石 and 1 极冰石胆 the worth is
    // 2,961,688, which makes 13 sets, so 65 and 13 stones remain and the rest of the worth is
    // dropped.
    double sets = std::trunc(worth / (IceStoneWorth + StarStonesPerSet * StarStoneWorth));
    if (sets < 1)
        return Refuse("数量太少，凑不成5个玄星石和1个极冰石胆");
    Trade trade;
    BringTo(trade, IceStone, sets);
    BringTo(trade, StarStone, sets * StarStonesPerSet);
    if (!trade.Settle(Source))
        return false;
    SetExactly(IceStone, sets);
    SetExactly(StarStone, sets * StarStonesPerSet);
    Announce("获得" + Listed({{IceStone, sets}, {StarStone, sets * StarStonesPerSet}}, "\n获得"));
    return true;
}

bool ConvertOneLot() {
    return ConvertStarStones(StarStonesPerLot);
}

bool ConvertAllLots() {
    return ConvertStarStones(Held(StarStone));
}

bool BuySand() {
    // A score of exactly 100 million is refused as well.
    if (Player::current->log->GemstoneScore() <= SandPoints)
        return Refuse("宝石积分不足，需要大于1亿");
    Trade trade = Paying({{Currency::GemPoints, SandPoints}});
    trade.Give(PurpleSand, 12);
    return Conclude(trade, Source, "兑换成功，获得12颗" + ColouredName(PurpleSand));
}

const Item& StrengthGem(int level) {
    constexpr int Kind = 4;
    // The result is dereferenced unchecked, so the level must be one for which FindGem has a gem
    // of this kind.
    return *FindGem(Kind, level);
}

Price StrengthGemPrice(int level) {
    constexpr int LevelForOne = 12; // each level takes five times the one below
    // Level 13 costs 5, level 14 costs 25 and level 15 costs 125.
    return {{"神级宝石精华", std::pow(5.0, level - LevelForOne)}};
}

bool BuyStrengthGem(int level) {
    Price price = StrengthGemPrice(level);
    if (!CanPay(price))
        return Refuse("材料不足\n需要消耗" + Listed(price, ""));
    Trade trade = Paying(price);
    trade.Give(StrengthGem(level), 1);
    return Conclude(trade, Source,
                    "消耗" + Listed(price, "") + "\n\n兑换成功，获得1颗" + GetQualityColor(StrengthGem(level)));
}
