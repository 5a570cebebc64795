/*
 * Sells gems for gem points, ingots or other gems, and composes five gems into one of the next
 * level. A purchase runs from AskForGems through the player's consent to BuyGems, which tests
 * Refusal, puts the price together and settles it as one trade. MerchantEntry and MerchantTerms
 * describe the same price, built from the same helpers. ComposeGems goes through the bag's stacks
 * and leaves each to Compose.
 */
#include "equipment/GemMerchant.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "inventory/ItemText.h"
#include "model/Gems.h"
#include "model/ItemNames.h"
#include "model/MovedCounts.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr int Source = 300; // the ingots count as spent
constexpr int DivineLevel = 13;
constexpr float FirstRoleLevelForDivine = 280;
constexpr double DivinePoints = 300'000'000, PrimalIngots = 10'000;
constexpr double GemsForOne = 5;

constexpr int ComposedSource = -1, LastComposedLevel = 9;
constexpr auto ComposingCharm = "宝石合成符";

bool IsPrimal(const Item& gem) {
    return Contains(gem.nickName, "鸿蒙");
}

// Whether the gem is paid for with other gems, as all above the divine level are.
bool IsPaidWithGems(const Item& gem) {
    // Level 13 itself still costs points; from level 14 on, five gems of the level below take
    // their place.
    return GemLevel(gem) > DivineLevel;
}

// The gem points that the role must exceed: just one when it pays with gems.
double Points(const Item& gem, int count) {
    // Refusal demands more than this value, so a buyer who pays with gems needs over 1 point,
    // though FixedPrice doesn't charge it.
    if (IsPaidWithGems(gem))
        return 1;
    return GemLevel(gem) == DivineLevel ? DivinePoints : static_cast<double>(gem.YBprice()) * count;
}

// As many gems of the level below as are wanted, of whatever kind; fewer when the bag hasn't enough.
Price LowerGems(const Item& gem, double wanted) {
    Price gems;
    for (const auto& stack : Player::current->bag.itemList) {
        // Takes from the stacks in the bag's order: for 5 wanted, stacks of 3 and 4 give 3 and
        // then 2. Once nothing more is wanted, `taken` is 0 and the remaining stacks are skipped.
        double taken = std::min(std::trunc(stack->Count()), wanted);
        if (stack->bigtype != GemBigType || stack->madeType != gem.madeType - 1 || taken < 1)
            continue;
        gems.push_back({stack->nickName, taken});
        wanted -= taken;
    }
    return gems;
}

double CountLowerGems(const Item& gem) {
    double count = 0;
    // Asks for a whole stack's worth through LowerGems, so the count follows the same choice of
    // stacks as the payment. It stops at LargestStack.
    for (const Charge& stack : LowerGems(gem, Knapsack::LargestStack))
        count += stack.amount;
    return count;
}

// The price without the lower gems that some gems cost.
Price FixedPrice(const Item& gem, int count) {
    Price price;
    if (!IsPaidWithGems(gem))
        price.push_back({Currency::GemPoints, Points(gem, count)});
    if (IsPrimal(gem))
        price.push_back({Currency::Ingots, PrimalIngots * count});
    // One sand whatever the count, which fits because GemsAtOnce allows a single gem from this
    // level on.
    if (GemLevel(gem) >= DivineLevel)
        price.push_back({PurpleSand, 1});
    return price;
}

std::string LowerName(const Item& gem) {
    return numbers::Text(GemLevel(gem) - 1) + "级宝石";
}

// Names the amount that is missing. The role must have more than the price, so it is one more than the difference.
std::string Lack(double price, double owned, const char* currency) {
    // With a price of 100, owning 100 lacks 1, and owning 40.5 lacks floor(59.5) + 1 = 60.
    return "\n还差" + ConvertNum2(std::floor(price - owned) + 1) + currency;
}

std::string Refusal(const Item& gem, int count) {
    const Player& role = *Player::current;
    // The tests run from points to ingots, sand and lower gems, and the first that fails is the
    // one the player reads. Points and ingots equal to the price are still refused.
    if (double points = role.log->GemstoneScore(), price = Points(gem, count); points <= price)
        return "兑换" + gem.nickName + "需要\n宝石积分*" + ConvertNum2(price) + "/" + ConvertNum2(points) +
               Lack(price, points, "积分");
    if (double ingots = PrimalIngots * count; IsPrimal(gem) && role.yB() <= ingots)
        return "兑换鸿蒙宝石需要消耗" + numbers::Text(count) + "w元宝" + Lack(ingots, role.yB(), "元宝");
    if (GemLevel(gem) >= DivineLevel && Held(PurpleSand) < 1)
        return "兑换[神]宝石需要消耗" + ColouredName(PurpleSand);
    if (IsPaidWithGems(gem) && CountLowerGems(gem) < GemsForOne)
        return "背包中宝石不足，需要任意类型的" + LowerName(gem) + "*5";
    return "";
}

// Makes gems of the next level out of a stack. Returns false when the run can't go on.
bool Compose(const Item& stack) {
    // True here means that the run goes on: a locked stack is reported and passed over. Only a
    // lack of charms or a failed trade ends the run.
    if (stack.lockItem) {
        Game().ShowRollTip(GetQualityColor(stack) + "请解锁后再进行操作");
        return true;
    }
    const Item* higher = FindGem(GemKind(stack), GemLevel(stack) + 1);
    // A stack of 23 makes trunc(23 / 5) = 4 gems for 20 gems and 4 charms; 3 stay.
    double made = std::trunc(stack.Count() / GemsForOne);
    if (!higher || made < 1)
        return true;
    if (double charms = Held(ComposingCharm); charms < made) {
        Game().ShowRollTip("还需要" + numbers::Text(made - charms) + "个 宝石合成符");
        return false;
    }
    Trade trade = Paying({{ComposingCharm, made}, {stack.nickName, made * GemsForOne}});
    trade.Give(*higher, made);
    // Worked out before Settle changes the bag, since the message tells what this trade adds.
    double added = AddedCount(*Player::current, higher->nickName, made);
    if (!trade.Settle(ComposedSource))
        return false;
    Game().ShowRollTip("成功将" + numbers::Text(TakenCount(made * GemsForOne)) + "个" + GetQualityColor(stack) +
                       "升级得到" + numbers::Text(added) + "个" + GetQualityColor(*higher));
    return true;
}
}

int GemsAtOnce(int level, int wanted) {
    return level >= DivineLevel ? 1 : wanted;
}

std::string MerchantEntry(const Item& gem, int count) {
    std::string offer = "兑换" + gem.nickName + "*" + numbers::Text(count) + "需要";
    // From level 14 on the entry names the five lower gems; the sand and ingots appear in
    // MerchantTerms.
    if (IsPaidWithGems(gem))
        return offer + "任意<color=green>" + LowerName(gem) + "</color>*5";
    return offer + (GemLevel(gem) == DivineLevel ? "3亿宝石积分" : ConvertNum2(Points(gem, count)) + "积分");
}

std::string MerchantTerms(const Item& gem, int count) {
    std::string terms = HeldOfNeeded(FixedPrice(gem, count));
    if (!IsPaidWithGems(gem))
        return terms;
    terms += "  任意" + LowerName(gem) + ":" + ConvertNum2(CountLowerGems(gem)) + "/5";
    // The same strict comparison as in Refusal. The points aren't in FixedPrice, so the player is
    // told that they are needed but not spent.
    bool hasPoints = Player::current->log->GemstoneScore() > Points(gem, count);
    return hasPoints ? terms : terms + "  还要有宝石积分，不会花掉";
}

void AskForGems(const Item& gem, int count) {
    if (GemLevel(gem) >= DivineLevel && Player::current->level < FirstRoleLevelForDivine)
        return Game().ShowTip("280级才可以兑换当前等级宝石");
    std::string cost = IsPaidWithGems(gem) ? LowerName(gem) + "*5" : ConvertNum2(Points(gem, count)) + "积分";
    if (IsPrimal(gem))
        cost += "、" + numbers::Text(count) + "万元宝";
    if (GemLevel(gem) >= DivineLevel)
        cost += "、" + Listed({{PurpleSand, 1}}, "");
    Game().Confirm("是否消耗\n" + cost + "兑换" + GetQualityColor(gem) + "*" + numbers::Text(count) + "\n\n" +
                       IntroductionOf(gem),
                   [gem, count] { BuyGems(gem, count); });
}

bool BuyGems(const Item& gem, int count) {
    // Limited here as well, because the sand and the five lower gems are charged once and must not
    // pay for several gems.
    count = GemsAtOnce(GemLevel(gem), count);
    if (Game().Refuses(Refusal(gem, count)))
        return false;
    Price price = FixedPrice(gem, count);
    // The lower gems are chosen now and not when the question was asked, so they match the present
    // bag. Refusal has just made sure that there are five.
    if (IsPaidWithGems(gem))
        std::ranges::copy(LowerGems(gem, GemsForOne), std::back_inserter(price));
    Trade trade = Paying(price);
    trade.Give(gem, count);
    if (!trade.Settle(Source))
        return false;
    Game().ShowRollTip("兑换" + GetQualityColor(gem) + "成功");
    Game().ShowRollTip("<color=purple>消耗" + Listed(price, "、") + "</color>");
    Game().UpdateTopUI(true, false);
    Game().SaveGame(false);
    return true;
}

void ComposeGems(int level) {
    if (level > LastComposedLevel)
        return Game().ShowTip("一键合成只能合成9级以下的宝石");
    // Works on a copy of the list: the filter must not touch the bag, and the trades change the
    // bag while the loop runs.
    auto stacks = Player::current->bag.itemList;
    std::erase_if(stacks, [level](const auto& stack) {
        // Stacks above the chosen level or with fewer than five gems are dropped, so an empty rest
        // means that there is nothing to compose.
        return stack->bigtype != GemBigType || stack->quality > static_cast<float>(level) ||
               stack->Count() < GemsForOne;
    });
    if (stacks.empty())
        return Game().ShowTip("没有满足条件的宝石");
    for (const auto& stack : stacks)
        if (!Compose(*stack))
            break;
    // Saves once for the whole run, also when it broke off, since earlier stacks may already have
    // been traded.
    Game().SaveGame(false);
}
