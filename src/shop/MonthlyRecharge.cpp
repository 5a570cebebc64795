/*
 * Holds the offers of the monthly activity and the rules for claiming or buying them. The offers
 * are static tables, so spans and references into them stay valid while the program runs. Each
 * milestone and ingot pack points to its own counter in the role's monthly record, which lets one
 * function serve a whole table. Claims and ingot purchases check the role, settle a Trade, and
 * only then set the counter and save; for money packs this code supplies the contents and the
 * reason for a refusal.
 */
#include "shop/MonthlyRecharge.h"
#include "engine/Numbers.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"

namespace {
constexpr int Source = 1;

// Names the same five foods as Foods below; a change to one needs the same change in the other.
const std::string FoodPack = "食物包（蛋炒饭、牛排、咖喱饭、青椒肉丝、鱼香肉丝）";

Rewards Foods(int each) {
    return {{"蛋炒饭", each}, {"牛排", each}, {"咖喱饭", each}, {"青椒肉丝", each}, {"鱼香肉丝", each}};
}
}

DateTime SeasonEnd(DateTime now) {
    constexpr int February = 2;
    // Day 29 is missing from most Februaries, hence the earlier day there. On 30 March the result
    // is 29 March, already past, so the activity counts as over until the month changes.
    return {now.Year(), now.Month(), now.Month() == February ? 27 : 29};
}

// ---- rewards for the month's total

std::span<const Milestone> Milestones() {
    // clang-format off
    static const Milestone all[] = {
        {50, &MMOrpg::LJ1, {{"鸿蒙紫气", 100}, {"蛋炒饭", 200}, {"咖喱饭", 200}, {"兔年专属[普通]", 1}}},
        {100, &MMOrpg::LJ2, {{"龙纹黑金", 100}, {"咖喱饭", 200}, {"青椒肉丝", 200}, {"兔年专属[稀有]", 1}}},
        {200, &MMOrpg::LJ3, {{"神壕礼包", 22}, {"神器の碎片", 200}, {"鱼香肉丝", 200}}},
        {500, &MMOrpg::LJ4, {{"皇级宝石精华", 7}, {"龙珠盲盒", 10}, {"蛋炒饭", 2022}, {"兔年专属[传说]", 1}}},
        {1000, &MMOrpg::LJ5, {{"神器の碎片", 2022}, {"青椒肉丝", 2022}, {"兔年专属[史诗]", 1}}},
        {3000, &MMOrpg::LJ6, {{"帝级宝石精华", 7}, {"龙珠盲盒", 10}, {"神器の碎片", 2022}, {"签到重置卡", 1},
                              {"虎年专属[传说]", 1}, {"兔年专属[唯一]", 1}}},
        {5000, &MMOrpg::LJ7, {{"真级宝石精华", 7}, {"神壕礼包", 66}, {"兔年专属[神话]", 1}, {"神器の碎片", 2022},
                              {"心法直升卷", 200}, {"签到重置卡", 1}}},
        {8888, &MMOrpg::LJ8, {{"蛮级宝石精华", 3}, {"龙珠盲盒", 10}, {"神器の碎片", 2022}, {"神壕礼包", 100},
                              {"兔年专属[超脱]", 1}, {"虎年专属[史诗]", 1}, {"签到重置卡", 2}}},
    };
    // clang-format on
    return all;
}

void RegisterRecharge(Player& role, const Milestone& milestone) {
    constexpr int MostClaims = 9, FirstToRepeat = 3000;
    World& world = Game();
    MMOrpg& month = *role.mo;
    // LJALL counts claims of all milestones together; once it has reached nine, further claims are
    // refused whichever milestone is asked for.
    if (month.LJALL >= MostClaims)
        return world.ShowTip("未满足领取条件");
    if (month.*milestone.claimed > 0)
        return world.ShowTip(std::string("已经领取完毕，请勿重复领取") +
                             (milestone.yuan >= FirstToRepeat ? "\n充值8888以上的可以找群主重置累计" : ""));
    // A total equal to the milestone is enough. With 120 paid, the milestone of 200 is refused and
    // the player reads "120/200".
    if (month.Crmb < milestone.yuan)
        return world.ShowTip("领取累计充值礼包需要" + numbers::Text(month.Crmb) + "/" + numbers::Text(milestone.yuan) +
                             "  \n礼包包含" + RewardsText(milestone.rewards));
    // If the goods can't be handed over, nothing is counted or marked, and the milestone can be
    // claimed later.
    if (!GiftOf(milestone.rewards).Settle(Source))
        return;
    month.LJALL++;
    month.*milestone.claimed = 1;
    world.ShowTip("领取成功获得物品如下：\n" + RewardsText(milestone.rewards));
    world.SaveGame(true);
}

// ---- packs for money

std::span<const MoneyPack> FirstPacks() {
    // `promise` repeats in words the counts in `goods`, so both have to be changed together.
    static const MoneyPack all[] = {
        {"vorda211", "神级宝石精华*150", {{"神级宝石精华", 150}}},
        {"vorda221", "龙纹黑金*60", {{"龙纹黑金", 60}}},
        {"vorda231", FoodPack + "*600", Foods(600)},
        {"vorda241", "神豪礼包*50、神器碎片*100", {{"神壕礼包", 50}, {"神器の碎片", 100}}},
    };
    return all;
}

std::span<const MoneyPack> AdvancedPacks() {
    // NewActive puts its sold-out card at the place after the last row, now 6; another row here
    // would move it to 7.
    static const MoneyPack all[] = {
        {"vorda311", "神级宝石精华*500", {{"神级宝石精华", 500}}},
        {"vorda321", "龙纹黑金*200", {{"龙纹黑金", 200}}},
        {"vorda331", FoodPack + "*2022", Foods(2022)},
        {"vorda341", "神豪礼包*100，神器碎片*200", {{"神壕礼包", 100}, {"神器の碎片", 200}}},
        {"vorda351", "神豪礼包*200、神器碎片*500", {{"神壕礼包", 200}, {"神器の碎片", 500}}},
    };
    return all;
}

std::string PackRefusal(const Player& role, int bought) {
    constexpr float FirstLevel = 60;
    // Gift codes hold these packs too, so the count can pass 1.
    constexpr struct { int below, most; } caps[] = {{350, 10}, {400, 30}, {450, 60}};
    // The editor version skips the level rules but is still told when a pack is sold out.
    bool gated = !GameConfig::EditorVersion();
    if (gated && role.level < FirstLevel)
        return "60级以上可参与此活动";
    // The caps only choose a more exact reason, since any count above 0 is refused below. With 10
    // bought, level 340 hears of the limit of 10 for those below 350, while level 360 gets
    // SoldOut.
    for (auto [below, most] : caps)
        if (gated && role.level < static_cast<float>(below) && bought >= most)
            return numbers::Text(below) + "级以下只能购买" + numbers::Text(most) + "次";
    return bought > 0 ? SoldOut : "";
}

// ---- packs for ingots

std::span<const IngotPack> IngotPacks() {
    // The page shows `priceInWords`, but YBBuyACT takes `price`, so the two must name the same
    // amount.
    static constexpr IngotPack all[] = {
        {20'000'000, "2000万", &MMOrpg::YB1, 50, 20, 2},  {30'000'000, "3000万", &MMOrpg::YB2, 75, 30, 3},
        {50'000'000, "5000万", &MMOrpg::YB3, 125, 50, 5}, {100'000'000, "1亿", &MMOrpg::YB4, 250, 100, 10},
        {200'000'000, "2亿", &MMOrpg::YB5, 750, 300, 30}, {500'000'000, "5亿", &MMOrpg::YB6, 1250, 500, 50},
    };
    return all;
}

Rewards RewardsOf(const IngotPack& pack) {
    Rewards goods = Foods(pack.food);
    // `rare` is used twice, once for each material. The first pack thus holds 50 of each food, 20
    // shards, and 2 of either material.
    goods.insert(goods.end(), {{"神器の碎片", pack.shards}, {"神级宝石精华", pack.rare}, {"龙纹黑金", pack.rare}});
    return goods;
}

std::string ContentsOf(const IngotPack& pack) {
    // The text is built from the same numbers as RewardsOf and must list the same goods.
    return FoodPack + numbers::Text(pack.food) + "、神器碎片" + numbers::Text(pack.shards) + "、神级精华" +
           numbers::Text(pack.rare) + "、黑金" + numbers::Text(pack.rare);
}

bool IsSoldOut(const Player& role, const IngotPack& pack) {
    return (*role.mo).*pack.bought > 0;
}

void YBBuyACT(Player& role, const IngotPack& pack) {
    constexpr float FirstLevel = 90;
    if (IsSoldOut(role, pack))
        return Game().ShowTip(SoldOut);
    if (role.level < FirstLevel)
        return Game().ShowTip("90级以上才可以参与此活动");
    Trade trade = GiftOf(RewardsOf(pack));
    // The price goes into the same trade as the goods, so Settle decides on both at once and the
    // pack is marked as bought only if it agrees.
    trade.Take(Currency::Ingots, pack.price);
    if (!trade.Settle(Source))
        return;
    (*role.mo).*pack.bought = 1;
    Game().ShowTip("消耗" + ConvertNum2(pack.price) + "元宝购买成功获得" + ContentsOf(pack));
    Game().SaveGame(true);
}
