/*
 * Makes high gems out of essences and, depending on the level, gem points, lower gems or 鸿蒙紫气.
 * HighGemPrice sets the price for the texts and the trade alike. Level 16 takes its own path
 * through MakeFromPoints, since TopUp may cover missing points with gems from the bag. Both paths
 * meet in Exchange, which takes the price and gives the gem in one trade.
 */
#include "equipment/HighGems.h"
#include "engine/Strings.h"
#include "inventory/ItemText.h"
#include "model/Gems.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr int Source = 1;
constexpr int LevelForPoints = 16, LevelForTwins = 17;
constexpr double PointsWanted = 20'000'000'000;
constexpr auto PrimalBreath = "鸿蒙紫气";

// Indexed by the level less FirstHighGem, so the order is that of the levels.
constexpr const char* Essences[] = {"神级宝石精华", "皇级宝石精华", "帝级宝石精华", "真级宝石精华",
                                    "蛮级宝石精华", "霸级宝石精华", "虚级宝石精华", "超脱级宝石精华"};

// The points that a gem from the bag counts for when the stored ones run short.
constexpr std::pair<std::string_view, double> StandIns[] = {
    {"宝石[鸿蒙]", 130e6}, {"宝石[神]", 310e6}, {"宝石[皇]", 1590e6}, {"宝石[帝]", 7970e6}};

double PointsOf(const Item& gem) {
    for (auto [grade, points] : StandIns)
        if (Contains(gem.nickName, grade))
            return points;
    return 0;
}

// What pays the gem points: the stored ones first, then gems in the bag's order. What the last gem is worth beyond the
// price is lost.
struct TopUp {
    // Capped, because it becomes part of the price. `reached` isn't capped: with enough points it
    // is past the goal from the start, and no gem is drawn.
    double stored = std::min<double>(Player::current->log->GemstoneScore(), PointsWanted);
    double reached = Player::current->log->GemstoneScore();
    Price gems;

    TopUp() {
        for (const auto& stack : Player::current->bag.FindGemPrice()) {
            double points = PointsOf(*stack);
            if (reached >= PointsWanted || points == 0 || stack->Count() < 1)
                continue;
            // Rounds up to whole gems, but takes no more than the stack has. With 19.5 billion
            // stored and two gems of 130 million, both go and 240 million are missing; one of 310
            // million then reaches 20.07 billion, and 70 million are lost.
            double drawn = std::min(std::trunc(stack->Count()), std::ceil((PointsWanted - reached) / points));
            gems.push_back({stack->nickName, drawn});
            reached += drawn * points;
        }
    }
};

std::string Consumed(const Price& price) {
    return "消耗" + Listed(price, "\n消耗");
}

bool Exchange(const Price& price, const std::string& consumed, const Item& gem) {
    Trade trade = Paying(price);
    trade.Give(gem, 1);
    return Conclude(trade, Source, consumed + "\n得到" + GetQualityColor(gem) + "*1");
}

bool RefuseShort(const std::string& held) {
    Game().ShowTip("背包中材料不足，无法兑换\n" + held);
    return false;
}

bool MakeFromPoints(const Item& gem) {
    // Only the essence at first. The full price would demand all 20 billion from the stored points
    // and ignore the gems in the bag.
    Price price{HighGemPrice(gem).front()};
    TopUp topUp;
    if (!CanPay(price) || topUp.reached < PointsWanted)
        return RefuseShort(HeldOfNeeded(price) + "\n" + ConvertNum2(topUp.reached) + "宝石积分/" +
                           ConvertNum2(PointsWanted) + "宝石积分");
    // Must be worded before the price grows below, or the points and gems would be listed twice.
    std::string consumed = "消耗" + ConvertNum2(PointsWanted) + "宝石积分\n" + Consumed(price) +
                           (topUp.gems.empty() ? "" : "\n" + Listed(topUp.gems, "\n"));
    price.push_back({Currency::GemPoints, topUp.stored});
    std::ranges::copy(topUp.gems, std::back_inserter(price));
    return Exchange(price, consumed, gem);
}

std::string Terms(const Item& gem) {
    Price price = HighGemPrice(gem);
    if (GemLevel(gem) < LevelForPoints)
        return "消耗" + Listed(price, "") + "兑换";
    if (GemLevel(gem) > LevelForPoints)
        return "消耗\n" + Listed(price, "、") + "\n可兑换";
    return "消耗\n" + Listed({price.front()}, "") +
           "\n200亿宝石积分（背包里的也算，鸿蒙1.3亿，神级3.1亿，皇级15.9亿，帝级79."
           "7亿，多的会当作手续费扣除）\n可兑换";
}
}

int RoleLevelForGem(int level) {
    // Level 16 and up need 360, those between FirstHighGem and 16 need 300, and FirstHighGem
    // itself has no limit.
    return level >= LevelForPoints ? 360 : level > FirstHighGem ? 300 : 0;
}

Price HighGemPrice(const Item& gem) {
    int level = GemLevel(gem);
    // The level must lie between FirstHighGem and seven above it, or this reads outside the table.
    const char* essence = Essences[level - FirstHighGem];
    if (level < LevelForPoints)
        return {{essence, 5}};
    if (level == LevelForPoints)
        return {{essence, 1}, {Currency::GemPoints, PointsWanted}};
    // Two gems of the same kind, one level lower. The kind must exist at level 16, as the result
    // of FindGem is used unchecked.
    if (level == LevelForTwins)
        return {{essence, 1}, {FindGem(GemKind(gem), level - 1)->nickName, 2}};
    return {{essence, 5}, {PrimalBreath, 5}};
}

std::string HighGemTerms(int level) {
    Price price = HighGemPrice(*FindGem(1, level));
    // Kind 1 stands for the whole level. At level 17 the second part depends on the kind, so it is
    // put in general words.
    return level == LevelForTwins ? HeldOfNeeded({price.front()}) + "  同种的16级宝石*2" : HeldOfNeeded(price);
}

void AskForHighGem(const Item& gem) {
    Game().Confirm(Terms(gem) + GetQualityColor(gem) + "*1\n\n<color=red>" + IntroductionOf(gem) + "</color>" +
                       Footnote(HighGemPrice(gem)),
                   [gem] { MakeHighGem(gem); });
}

bool MakeHighGem(const Item& gem) {
    if (GemLevel(gem) == LevelForPoints)
        return MakeFromPoints(gem);
    Price price = HighGemPrice(gem);
    if (CanPay(price))
        return Exchange(price, Consumed(price), gem);
    if (GemLevel(gem) > LevelForPoints)
        return RefuseShort(HeldOfNeeded(price, "\n"));
    Game().ShowTipALL("需要" + Listed(price, "") + "才能兑换");
    return false;
}
