/*
 * Builds a catalogue of products on the first lookup and answers searches in it by id, gift id or
 * goods. The list is kept for the rest of the program and doesn't change, so the pointers handed
 * out stay valid. Amounts get their goods computed from points, while the other families take them
 * from tables or from the prices of the tiers. A product only describes a purchase: its pointers
 * to members tell the code that pays out which flag or counter to change.
 */
#include "shop/PayProduct.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "model/LogSetting.h"
#include "model/LogSetting2.h"
#include "model/MMOrpg.h"
#include "shop/Vip.h"
#include <algorithm>
#include <array>
#include <vector>

namespace {
using Catalogue = std::vector<PayProduct>;

constexpr int Note = 6001339, ScoreCard = 6001362, GoldCard = 6001350, DiamondCard = 6001351;

std::string Pair(int item, int count) {
    return numbers::Text(item) + "-" + numbers::Text(count);
}

// ---- amounts: what they bring follows from their points

enum Good {
    // Kinds, Bundle and the counts of a Step are filled by position in this order. A good inserted
    // in the middle would shift the meaning of the numbers after it.
    Boss,
    Copy,
    Realm,
    Orbs,
    Steak,
    Rice,
    Curry,
    Pepper,
    Fish,
    Face,
    Ball,
    Star,
    Ice,
    Tycoon,
    Gold,
    Shard,
    GoodCount
};
using Counts = std::array<int, GoodCount>;

// A good may stand for several items with consecutive ids: Orbs are 6001254 to 6001257, and each
// of the four gets the whole count.
struct Kind {
    int firstId, ids = 1;
};
constexpr Kind Kinds[GoodCount] = {{6001525}, {6001526}, {6001527}, {6001254, 4}, {6001399}, {6001400},
                                   {6001401}, {6001402}, {6001403}, {6001621},    {6001812}, {6001249},
                                   {6001293}, {6001496}, {6001697}, {6001658}};

constexpr int PointsOfABundle = 200;
// Goods past the tenth are not given and so are zero: full bundles bring no Ball, nor anything
// after it.
constexpr Counts Bundle = {13, 8, 2, 1940, 15, 15, 15, 15, 15, 10};

// `from` is read in two ways: in Bands it is the least remainder of points that the row serves, in
// FixedAmounts the exact price in yuan.
struct Step {
    int from;
    Counts counts;
};
// What the points bring that are left after full bundles, the highest first.
constexpr Step Bands[] = {
    {100, {13, 8, 0, 660, 15, 15, 15, 15, 0, 1}},
    {50, {13, 3, 0, 300, 15, 15, 15}},
    {30, {13, 0, 0, 140, 15, 15}},
    {1, {3, 0, 0, 50, 15}},
    {0, {}},
};
// What some amounts bring by their yuan. It replaces all that the points bring except the fish.
constexpr Step FixedAmounts[] = {
    {30, {21, 13, 4, 1278, 34, 34, 34, 34, 0, 2, 1, 212, 42, 1, 3, 9}},
    {60, {44, 26, 9, 2611, 70, 70, 70, 70, 0, 4, 1, 433, 87, 2, 6, 17}},
    {128, {95, 57, 19, 5689, 152, 152, 152, 152, 0, 9, 2, 944, 189, 5, 13, 38}},
    {328, {248, 149, 50, 14881, 397, 397, 397, 397, 0, 25, 6, 2470, 494, 13, 33, 99}},
    {648, {500, 300, 100, 30000, 800, 800, 800, 800, 0, 50, 12, 4980, 996, 27, 66, 200}},
};

// 25 yuan with 41 points fill no bundle, so the band from 30 gives 13 Boss, 140 Orbs, 15 Steak and
// 15 Rice, and the price adds one Ball. Points must not be negative: the row from 0 then ends the
// search, and its result can be dereferenced unchecked.
Counts CountsOf(int yuan, int points) {
    constexpr int YuanWithABall = 25;
    Counts counts =
        std::ranges::find_if(Bands, [&](const Step& band) { return points % PointsOfABundle >= band.from; })->counts;
    for (int good = 0; good < GoodCount; good++)
        counts[good] += points / PointsOfABundle * Bundle[good];
    counts[Ball] += yuan == YuanWithABall;
    const Step* level = FindIn(FixedAmounts, yuan, &Step::from);
    if (!level)
        return counts;
    // At 328 yuan and 541 points the table has 0 Fish, and two full bundles put 30 there.
    Counts fixed = level->counts;
    fixed[Fish] = counts[Fish];
    return fixed;
}

// The grant list of an amount. Each pair is followed by a '+'.
std::string PointsList(int yuan, int points) {
    Counts counts = CountsOf(yuan, points);
    std::string list;
    // Zero counts are left out, because ReadGrantList rejects a whole list for one item with a
    // count below 1. The last '+' obliges the caller to append another pair.
    for (int good = 0; good < GoodCount; good++)
        for (int i = 0; counts[good] > 0 && i < Kinds[good].ids; i++)
            list += Pair(Kinds[good].firstId + i, counts[good]) + "+";
    return list;
}

// 25 yuan make 41.25, so 41 points: the list ends with 123 of Note and 41 of ScoreCard.
PayProduct Amount(const char* id, const char* name, int yuan) {
    constexpr float PointsPerYuan = 1.65F;
    int points = numbers::ToInt(static_cast<float>(yuan) * PointsPerYuan);
    return {id, name, yuan, PointsList(yuan, points) + Pair(Note, 3 * points) + "+" + Pair(ScoreCard, points)};
}

// The points are passed in, not worked out from the price, and Note equals them instead of being
// three times as many. As 30 and 60 yuan are both in FixedAmounts, the points affect only Fish
// within PointsList, and 50 or 100 points bring none.
PayProduct MonthCard(const char* id, const char* name, int yuan, int points, int card) {
    return {id, name, yuan,
            PointsList(yuan, points) + Pair(card, 1) + "+" + Pair(Note, points) + "+" + Pair(ScoreCard, points)};
}

// ---- the other families

void AddMonthlyPacks(Catalogue& all) {
    constexpr struct {
        const char *id, *name;
        int yuan;
        const char* goods;
        int MMOrpg::*bought;
    } packs[] = {
        {"vorda211", "萌新宝石礼包", 25, "6001692-300", &MMOrpg::MX1},
        {"vorda221", "萌新黑金礼包", 25, "6001697-150", &MMOrpg::MX2},
        {"vorda231", "萌新食物礼包", 25, "6001399-1500+6001400-1500+6001401-1500+6001402-1500+6001403-1500",
         &MMOrpg::MX3},
        {"vorda241", "萌新神豪礼包", 30, "6001496-90+6001658-300", &MMOrpg::MX4},
        {"vorda311", "宝石进阶礼包", 50, "6001692-800", &MMOrpg::JJ1},
        {"vorda321", "黑金进阶礼包", 50, "6001697-300", &MMOrpg::JJ2},
        {"vorda331", "食物进阶礼包", 50, "6001399-3600+6001400-3600+6001401-3600+6001402-3600+6001403-3600",
         &MMOrpg::JJ3},
        {"vorda341", "神豪进阶礼包1", 60, "6001496-200+6001658-700", &MMOrpg::JJ4},
        {"vorda351", "神豪进阶礼包2", 158, "6001496-500+6001658-2000", &MMOrpg::JJ5},
    };
    // Gift ids follow the order of the rows, 6001001 for the first to 6001009 for the ninth. A new
    // row belongs at the end, or existing ids would name other products.
    int giftId = 6001001;
    for (const auto& [id, name, yuan, goods, bought] : packs)
        all.push_back({.id = id,
                       .name = name,
                       .yuan = yuan,
                       .goods = Pair(ScoreCard, yuan) + "+" + goods,
                       .monthly = bought,
                       .giftId = numbers::Text(giftId++),
                       .giftText = std::string("购买") + name + "成功"});
}

// An upgrade costs the difference between the two prices; from tier 0 the full price is due.
int YuanBetween(int from, int to) {
    return MembershipOf(to).yuan - (from > 0 ? MembershipOf(from).yuan : 0);
}

// The catalogue and MembershipProduct both form the id here, so they agree. It holds the price and
// not the target: if tiers 1 and 2 cost 30 and 98, going from 1 to 2 is vorda5168. Targets reached
// from the same tier need different prices to get different ids.
std::string MembershipId(int from, int to) {
    return "vorda5" + numbers::Text(from) + numbers::Text(YuanBetween(from, to));
}

// The goods are just one score card per yuan. The membership itself comes from `tier`, to which
// the purchase raises the role.
PayProduct Promotion(int from, int to, int giftId) {
    int yuan = YuanBetween(from, to);
    std::string held = MembershipOf(from).name, gained = MembershipOf(to).name;
    std::string name = (from == 0 ? "成为" : (from == 1 ? "白金" : held) + "升级至") + gained;
    return {.id = MembershipId(from, to),
            .name = name,
            .yuan = yuan,
            .goods = Pair(ScoreCard, yuan),
            .tip = "获得<color=yellow>VIP积分卡</color>*" + numbers::Text(yuan) + "\n积分卡将在获取后自动使用\n恭喜你" +
                   (from == 0 ? name : "从" + held + "升级至" + gained),
            .tier = to,
            .giftId = numbers::Text(giftId),
            .giftText = "恭喜你，" + name};
}

// Gift ids are numbered by starting tier, then by target. If the highest tier were 3, 0 to 1 would
// be 6901001 and 1 to 2 would be 6901004, so a change of HighestTier renumbers the upgrades that
// start above 0.
void AddMemberships(Catalogue& all) {
    int giftId = 6901001;
    for (int from = 0; from < HighestTier; from++)
        for (int to = from + 1; to <= HighestTier; to++)
            all.push_back(Promotion(from, to, giftId++));
}

// `myriads` counts coins in ten thousands: 120 is shown as 120万 and stored as 1,200,000. Rows that
// stop after it have a null `card`, which also selects the wording for plain coins.
void AddKCoins(Catalogue& all) {
    constexpr struct {
        const char* id;
        int yuan, myriads;
        int LogSetting2::*card = nullptr;
        int days = 0;
        const char* cardName = "";
    } amounts[] = {
        {"vorda603000", 30, 360, &LogSetting2::goldCard, 30, "黄金月卡"},
        {"vorda606000", 60, 720, &LogSetting2::GemCard, 30, "钻石月卡"},
        {"vorda612800", 128, 1500, &LogSetting2::MaxCard, 999, "至尊月卡"},
        {"vorda600600", 6, 120},
        {"vorda602900", 29, 600},
        {"vorda605700", 57, 1200},
        {"vorda612200", 122, 2600},
        {"vorda633000", 330, 7200},
        {"vorda665000", 650, 15000},
    };
    int giftId = 6000001;
    for (const auto& [id, yuan, myriads, card, days, cardName] : amounts) {
        std::string coins = numbers::Text(myriads) + "万", paid = numbers::Text(yuan), month = cardName;
        all.push_back({.id = id,
                       .name = "K币" + (card ? month : "直充" + paid),
                       .yuan = yuan,
                       .goods = Pair(ScoreCard, yuan),
                       .tip = "充值成功，获得K币*" + coins +
                              (card ? "，获得" + numbers::Text(days) + "天" + month : "") + "\n请到伙伴界面查看",
                       .kCoins = myriads * 10'000,
                       .card = card,
                       .days = days,
                       .giftId = numbers::Text(giftId++),
                       .giftText = card ? "购买" + month + "成功，点击伙伴》角色》祝福查看月卡剩余时间"
                                        : "充值" + paid + "成功获得" + coins + "KB"});
    }
}

Catalogue MakeCatalogue() {
    // Fields are filled by position, so the empty tip in the last two rows is needed to reach
    // `once`.
    Catalogue all{
        MonthCard("vorda013", "黄金月卡", 30, 50, GoldCard),
        MonthCard("vorda014", "钻石月卡", 60, 100, DiamondCard),
        Amount("vorda107", "25礼包", 25),
        Amount("vorda005", "633万元宝", 128),
        Amount("vorda006", "1620万元宝", 328),
        Amount("vorda007", "3207万元宝", 648),
        {"vorda008", "神豪礼包*1", 8, "6001496-1"},
        {"vorda009", "神豪礼包*4", 30, "6001496-4"},
        {"vorda010", "神豪礼包*6", 45, "6001496-6+6001812-1"},
        {"vorda011", "神豪礼包*10", 73, "6001496-11+6001812-2"},
        {"vorda012", "神豪礼包*30", 233, "6001496-33+6001812-7"},
        {"vorda015", "首充特惠礼包", 12, "6001339-500+6001496-2+6001398-200+6001362-20+6001812-1", "",
         &LogSetting::rm12},
        {"vorda016", "萌新进阶礼包", 37,
         "6001339-1000+6001496-3+6001399-200+6001401-100+6001351-1+6001362-60+6001812-1", "", &LogSetting::rm37},
    };
    AddMonthlyPacks(all);
    AddMemberships(all);
    AddKCoins(all);
    return all;
}

// The amounts have no gift id, so without the check for empty text a search by gift id could match
// one of them.
const PayProduct* Find(std::string PayProduct::*key, std::string_view wanted) {
    static const Catalogue all = MakeCatalogue();
    return wanted.empty() ? nullptr : FindIn(all, wanted, key);
}
}

const PayProduct* GetProductById(std::string_view id) {
    return Find(&PayProduct::id, id);
}

const PayProduct* ProductOfGift(std::string_view giftId) {
    return Find(&PayProduct::giftId, giftId);
}

// Compares the whole text, so the same pairs in another order are not recognised. A pack with
// `once` needs goods that no other product lists, or the search might find that one instead.
const PayProduct* OncePerRolePackOf(std::string_view goods) {
    const PayProduct* product = Find(&PayProduct::goods, goods);
    return product && product->once ? product : nullptr;
}

// The tiers are checked before the id is formed, since forming it looks up the prices of both. A
// tier already held, or a lower one, gives null.
const PayProduct* MembershipProduct(int from, int to) {
    return from < to && to <= HighestTier ? GetProductById(MembershipId(from, to)) : nullptr;
}
