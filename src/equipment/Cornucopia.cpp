/*
 * Trades experience, gold and heart scrolls for artifact fragments and then runs a round of
 * chores. ExChangeEXPGOLD computes an offer and asks; on confirmation Exchange makes that same
 * trade through BuyFragments and, if it succeeds, starts the chores. The chores write their
 * outcomes to a Report, which is shown together with the result of the trade after the game has
 * been saved.
 */
#include "equipment/Cornucopia.h"
#include "battle/CardSweeps.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "equipment/FoodConversion.h"
#include "equipment/Surplus.h"
#include "inventory/KnapsackPanel.h"
#include "model/Batch.h"
#include "model/MovedCounts.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "progression/Accessories.h"
#include "shop/ScoreCards.h"
#include <cmath>

namespace {
constexpr int Source = 1;
constexpr float FirstLevel = 399, FirstLevelWithoutLock = 500;
constexpr double LeftAlone = 10; // up to this many packs or cards are left alone
constexpr auto TycoonPack = "神壕礼包", ScoreCard = "vip积分卡";
// Part of the question, so the player agrees to the chores along with the trade.
constexpr auto Chores =
    "\n<color=purple>当前版本还会自动使用<color=yellow>换石胆2</color>、<color=yellow>副本扫荡</color>、"
    "<color=yellow>BOSS扫荡</color>、<color=yellow>秘境扫荡</color>、<color=yellow>快速升级</color>、"
    "<color=yellow>背包中所有的神豪礼包</color>、<color=yellow>背包中所有的vip积分卡</color>"
    "功能，请准备好再使用此功能</color>";

struct Sweep {
    void (*run)();
    const char *card, *name;
    int cards; // that one sweep takes
};
constexpr Sweep Copies{CardSweeps::Vcopy, "副本重置卡", "副本", 300};
constexpr Sweep Realms{CardSweeps::VSpe, "秘境刷新卡", "秘境", 200};
constexpr Sweep Bosses{CardSweeps::VBos, "BOSS刷新卡", "BOSS", 500};

// Lists what was done, each thing once.
class Report {
public:
    // Compares by substring, so a line that is contained in a longer one already reported is
    // dropped too.
    void Add(const std::string& line) {
        if (!line.empty() && !Contains(text, line))
            text += "\n" + line;
    }
    std::string Text() const { return text.empty() ? "" : "\n<size=14>" + text + "</size>"; }

private:
    std::string text;
};

void UseAll(const char* item, const std::string& called, Report& report) {
    auto stack = Player::current->bag.FindItem(item);
    // The limit decides whether to start, not how many to keep: 10 stay untouched, while of 11 as
    // many as usable are used.
    if (!stack || stack->Count() <= LeftAlone)
        return;
    int usable = UsableUnasked(*stack);
    if (usable < stack->Count())
        report.Add("<color=yellow>" + WhyCardsStay() + "</color>");
    // The count is read after the use, so the note about running out describes what is left.
    if (usable > 0 && KnapsackPanel::instance->UseItem(*stack, usable))
        report.Add("<color=purple>" + (Held(item) < 1 ? "背包中的" + called + "数量不足1，" : "") + "使用" + called +
                   "成功</color>");
}

// What the report says of a sweep. Cards may be left over when the role has too many ingots, or too few.
std::string Result(const Sweep& sweep) {
    std::string done = std::string("扫荡") + sweep.name + "成功";
    if (Held(sweep.card) >= sweep.cards)
        return done + "，还剩" + ConvertNum2(Held(sweep.card)) + "张" + sweep.card;
    return std::string("背包中的") + sweep.card + "不足" + numbers::Text(sweep.cards) + "，" + done;
}

void SweepCards(Report& report) {
    std::vector<const Sweep*> swept;
    // Copies cost ingots and the others bring some, so copies are swept again after each.
    for (const Sweep* sweep : {&Copies, &Realms, &Copies, &Bosses, &Copies}) {
        // A sweep returns nothing, so a drop in its cards is the sign that it took place.
        double cards = Held(sweep->card);
        sweep->run();
        if (Held(sweep->card) < cards)
            swept.push_back(sweep);
    }
    // Worded after the last sweep, so repeated sweeps of the copies give the same line, which
    // Report keeps once, with the final number of cards.
    for (const Sweep* sweep : swept)
        report.Add(Result(*sweep));
}

double ThingsInBag() {
    double things = 0;
    for (const auto& stack : Player::current->bag.itemList)
        things += stack->Count();
    return things;
}

void UpgradeAccessories(Report& report) {
    // The total over all stacks stands in for a result: if it falls, the upgrade has used
    // something up.
    double things = ThingsInBag();
    accessories::QuickUpgrade(*Player::current);
    if (ThingsInBag() < things)
        report.Add("<color=blue>使用快速升级成功</color>");
}

// Does the daily chores with the allowances of a privileged role.
void DoChores(Report& report) {
    // Lives until DoChores returns, so it has to be created before the first chore. The extra
    // rounds of score cards in Exchange run after it is gone.
    ScopedSwitch privileged(Player::current->cardB, true);
    UseAll(TycoonPack, "神豪礼包", report);
    UseAll(ScoreCard, ScoreCard, report);
    SweepCards(report);
    report.Add(ConvertFood());
    UpgradeAccessories(report);
}

std::string FragmentsText(const FragmentOffer& offer) {
    return "\n" + Listed({{ArtifactFragment, AddedCount(*Player::current, ArtifactFragment, offer.Fragments())}}, "");
}

void Exchange(const FragmentOffer& offer) {
    // Built before the trade, because FragmentsText looks at the role's present state, which the
    // trade changes.
    std::string result = "兑换成功，" + offer.Costs() + "得到" + FragmentsText(offer);
    if (!BuyFragments(offer))
        return;
    Report report;
    {
        // The inner block ends the batch before the refresh, the save and the messages below; the
        // report is declared outside because it is read after that.
        SilentBatch batch;
        DoChores(report);
        // The number that can be used at once is limited.
        for (int round = 0; round < 3; round++)
            UseAll(ScoreCard, ScoreCard, report);
    }
    Game().UpdateTopUI(true, true);
    Game().SaveGame(true);
    Game().ShowRollTip(result);
    Game().ShowTip(result + report.Text());
}
}

std::string FragmentOffer::Costs() const {
    return "消耗\n" + ConvertNum2(bought * ExperiencePerFragment) + "经验\n" + ConvertNum2(bought * GoldPerFragment) +
           "金币\n" + (scrolls > 0 ? numbers::Text(scrolls) + "个<color=red>心法直升卷</color>" : "");
}

bool IsCornucopiaOpen() {
    return HasFullHearts(*Player::current) && Player::current->level >= FirstLevel;
}

FragmentOffer OfferFragments() {
    const Player& role = *Player::current;
    double room = Knapsack::LargestStack - Held(ArtifactFragment);
    FragmentOffer offer;
    // The scarcest of the three decides, in whole fragments. With 100 trillion experience and 50
    // trillion gold, the experience is enough for 3 and the gold for 5, so 3 are bought if there
    // is room.
    offer.bought = std::floor(std::min({role.Exp() / ExperiencePerFragment, role.Gold() / GoldPerFragment, room}));
    auto scrolls = role.bag.FindItem(HeartScroll);
    // One scroll always stays, so a single one has nothing to offer.
    if (!scrolls || scrolls->Count() < 2)
        return offer;
    offer.keepsLocked = scrolls->lockItem && role.level < FirstLevelWithoutLock;
    // Scrolls fill just the room that the bought fragments leave, so that the stack doesn't exceed
    // its limit.
    if (!offer.keepsLocked)
        offer.scrolls = std::min(Held(HeartScroll) - 1, room - offer.bought);
    return offer;
}

bool BuyFragments(const FragmentOffer& offer) {
    Price price{{Currency::Experience, offer.bought * ExperiencePerFragment},
                {Currency::Gold, offer.bought * GoldPerFragment}};
    // The offer was computed before the question, so the role may have less by now.
    if (!CanPay(price)) {
        Game().ShowTip("经验或者金币不足");
        return false;
    }
    // The payment, the scrolls and the fragments go into one trade and are settled by a single
    // call.
    Trade trade = Paying(price);
    trade.Take(HeartScroll, offer.scrolls);
    trade.Give(ArtifactFragment, offer.Fragments());
    return trade.Settle(Source);
}

void ExChangeEXPGOLD() {
    if (!IsCornucopiaOpen())
        return Game().ShowTip("399级并且9本心法全部达到8192级将开放聚宝盆");
    FragmentOffer offer = OfferFragments();
    // Scrolls alone don't open the trade: at least one fragment must come from experience and
    // gold.
    if (offer.bought < 1)
        return Game().ShowTip("无法兑换\n金币不足10兆或者经验不足30兆");
    std::string locked = offer.keepsLocked ? "\n<color=red>心法直升卷</color>需要解锁才能兑换" : "";
    // The offer is captured by value, so what is traded is what the player was shown, not a new
    // calculation.
    Game().Confirm("是否" + offer.Costs() + "兑换" + FragmentsText(offer) + Chores + locked,
                   [offer] { Exchange(offer); });
}
