/*
 * Lists the goods of the guild's shop and works out how many a role may buy and at what price.
 * ShopTerms draws two factors from the guild, moreCount for the limits and fa for the prices; Left
 * and Price apply them to a good. Buy checks both, settles the trade, and only then counts the
 * purchase in buylog and saves.
 */
#include "guild/GangGoods.h"
#include "engine/Numbers.h"
#include "guild/Bosses.h"
#include "model/Factors.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Rewards.h"
#include "model/SharedLimits.h"
#include "model/World.h"
#include <algorithm>

namespace {
// The first number is the good's slot in the role's buylog, so it must stay unique and keep its
// good, or saved purchases would count for another one.
constexpr GangGood Goods[] = {{0, "传帮玉玺", 2, 18'880'000}, {1, "心法直升卷", 10, 9'000},
                              {2, "秘境刷新卡", 4, 15'000},   {3, "副本重置卡", 4, 7'000},
                              {4, "BOSS刷新卡", 4, 2'000},    {5, "天罚残页", 100, 4'000, 100},
                              {6, "咖喱饭", 40, 2'000},       {7, "青椒肉丝", 30, 3'000},
                              {8, "鱼香肉丝", 24, 4'000},     {9, "六星龙珠", 1, 10'010'000}};

float PriceFactor(int guildLevel, float discount) {
    constexpr float From30[] = {0.25f, 0.3f, 0.35f, 0.4f, 0.45f}; // three levels each
    // Guild level 36 gives index 2 and so 0.35; from level 42 on the factor stays at 0.45.
    if (guildLevel >= 30)
        return From30[std::min((guildLevel - 30) / 3, 4)];
    // Below guild level 30 the boss sets the price: a discount of 0.4 leaves 0.6, and one above
    // 0.8 leaves 0.2.
    return discount > 0.8f ? 0.2f : 1 - discount;
}

// The share of the limits for a role that is young for the guild's level; none for others. It keeps young roles from
// buying up what an old guild has earned.
std::optional<float> YoungShare(int guildLevel, float roleLevel) {
    constexpr int GuildFrom[] = {26, 30, 35, 40, 45};
    constexpr float RoleBelow[] = {256, 300, 350, 400, 450};
    constexpr float Shares[][5] = {{0.3f, 0.5f, 0.6f, 0.7f, 0.8f},
                                   {0.2f, 0.4f, 0.5f, 0.6f, 0.7f},
                                   {0.1f, 0.2f, 0.3f, 0.4f, 0.5f},
                                   {0.05f, 0.1f, 0.2f, 0.3f, 0.4f},
                                   {0.01f, 0.05f, 0.1f, 0.2f, 0.3f}};
    // The row is the last guild level reached, the column the first role level not reached. Guild
    // 36 and role 320 give row 2 and column 2, so 0.3. A guild below 26 gives row -1, and a role
    // from 450 on has no column; neither has a young share.
    auto row = std::ranges::upper_bound(GuildFrom, guildLevel) - GuildFrom - 1;
    auto column = std::ranges::upper_bound(RoleBelow, roleLevel) - RoleBelow;
    return row >= 0 && column < std::ssize(RoleBelow) ? std::optional(Shares[row][column]) : std::nullopt;
}

int MembershipPercent(const Player& role) {
    constexpr int ByTier[] = {0, 10, 20, 30, 50, 80};
    return role.xo->vip >= 0 && role.xo->vip < std::ssize(ByTier) ? ByTier[role.xo->vip] : 0;
}
}

std::span<const GangGood> GangGoods() {
    return Goods;
}

std::string GangGood::Label() const {
    return (pack > 1 ? numbers::Text(pack) + "个" : "") + ColouredName(item);
}

float BossDiscount(int level) {
    // The integer division makes the rate step up every ten levels: level 99 gives 0.0039 * 99 =
    // 0.3861, level 100 gives 0.004 * 100 = 0.4.
    return (0.003f + static_cast<float>(level / 10) * 0.0001f) * static_cast<float>(level);
}

ShopTerms::ShopTerms(const Gang& gang) : guildLevel(gang.gangBuild.Bounded().Level) {
    std::optional<Gang> lastKill = gang.Snapshot();
    float discount = BossDiscount(BossLevel(lastKill ? *lastKill : gang));
    moreCount = 1 + discount * LimitRisePerDiscount;
    fa = PriceFactor(guildLevel, discount);
}

int ShopTerms::LevelMark() const {
    return guildLevel >= 35 ? 450 : guildLevel >= 30 ? 400 : 350;
}

float ShopTerms::Share(const Player& role) const {
    constexpr int FourthDay = 91, FifthDay = 121; // the first rounds of those days against one boss
    // This goes before the young share: at guild level 30 the mark is 400, so a role of level 420
    // with an abe of 95 gets 1.05 instead of the 0.6 from the table.
    if (role.level >= static_cast<float>(LevelMark()) && role.abe >= FourthDay)
        return role.abe >= FifthDay ? 1.1f : 1.05f;
    return std::clamp(YoungShare(guildLevel, role.level).value_or(role.abd), 0.f, 1.f);
}

int ShopTerms::Left(const GangGood& good, const Player& role) const {
    // A limit of 4 with a moreCount of 1.5 gives a cap of 6; a share of 0.5 leaves 3, and one
    // bought before leaves 2. The result stops at 0, since the share may have shrunk after a
    // purchase.
    int cap = numbers::ToInt(moreCount * static_cast<float>(good.limitCount));
    return std::max(numbers::ToInt(Share(role) * static_cast<float>(cap)) - role.log->buylog[good.index], 0);
}

float ShopTerms::Price(const GangGood& good, int quantity) const {
    return fa * static_cast<float>(good.price) * static_cast<float>(quantity);
}

bool ShopTerms::Buy(const GangGood& good, int quantity, Player& role) const {
    int left = Left(good, role);
    // A quantity of 0 asks for as many as are left.
    if (quantity == 0)
        quantity = left;
    if (left == 0 || quantity > left) {
        Game().ShowRollTip("帮派商店限购中\n你还可以兑换" + numbers::Text(left) + "个[boss加成" + InPercent(moreCount) +
                           "]");
        return false;
    }
    double price = Price(good, quantity);
    if (bool odd = price < 1 || price > shared_limits::MostContribution; odd || price >= role.log->gx) {
        Game().ShowTip(odd ? "价格异常，请尝试将数量调小一点再进行尝试" : "贡献不足");
        return false;
    }

    int percent = MembershipPercent(role);
    // The product is made in 64 bits, and the division drops fractions: 3 single pieces with 10
    // percent more stay 3, while 2 packs of 100 with 50 percent more become 300.
    std::int64_t count = std::int64_t{good.pack} * quantity * (100 + percent) / 100;
    Trade trade;
    trade.Take(Currency::Contribution, numbers::ToInt(price));
    trade.Give(good.item, static_cast<double>(count));
    if (!trade.Settle(-1))
        return false;
    // What counts against the limit is the quantity bought, without the pack size or the
    // membership's extra.
    role.log->buylog[good.index] += quantity;
    Game().ShowTipALL("消耗<color=orange>" + ConvertNum2(price) + "</color>点帮贡兑换成功\n得到" +
                      ColouredName(good.item) + "*" + numbers::Text(count) +
                      (percent > 0 ? "+" + numbers::Text(percent) + "%" : "") + "\n剩余" + ConvertNum2(role.log->gx) +
                      "点帮贡");
    Game().SaveGame(true);
    return true;
}

void ResetShopBuy(Player& role) {
    role.log->buylog.fill(0);
}

std::string HoardingRefusal(const Player& role) {
    constexpr std::pair<const char*, int> Limits[] = {
        {"鱼香肉丝", 9'000'000},   {"青椒肉丝", 9'000'000},   {"咖喱饭", 9'000'000},     {"蛋炒饭", 9'000'000},
        {"秘境刷新卡", 1'000'000}, {"心法直升卷", 1'000'000}, {"副本重置卡", 1'000'000}, {"BOSS刷新卡", 1'000'000}};
    if (role.cardB || role.level <= 400)
        return "";
    // The first item above its limit is named; holding exactly the limit still passes.
    for (auto [item, limit] : Limits)
        if (role.bag.Count(item) > limit)
            return "背包中的  " + std::string(item) + "  数量超过" + numbers::Text(limit) + "将无法打开帮会商店";
    return "";
}
