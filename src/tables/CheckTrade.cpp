#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/BaseRole.h"
#include "model/Food.h"
#include "tables/Checker.h"
#include <set>

// Nobody may make money from nothing: what is sold costs more than anybody pays for it.
namespace tables {

namespace {

constexpr auto Items = "Config/BaseProp";
constexpr double GemMaterials = 22, SpeedScrolls = 27, HeartManuals = 88, SkillBooks = 89; // values of `kind`

// Goods that are money or turn into it.
constexpr std::string_view NeverForIngots = R"(
50元宝 100元宝 200元宝 500元宝 502元宝 1000元宝 5000元宝 9999元宝 10000元宝 10001元宝 500000元宝 1000000元宝
vip积分卡 VIP积分卡 黄金月卡 钻石月卡 首充礼包 神壕礼包 副本重置卡 秘境刷新卡 BOSS刷新卡 签到重置卡
VIP1礼包 VIP2礼包 VIP3礼包 VIP4礼包 VIP5礼包 VIP6礼包 VIP7礼包 VIP8礼包 VIP9礼包 VIP10礼包 VIP11礼包 VIP12礼包 VIP13礼包
1级黄昏礼包 2级黄昏礼包 3级黄昏礼包 4级黄昏礼包 5级黄昏礼包 6级黄昏礼包 7级黄昏礼包 8级黄昏礼包 9级黄昏礼包
10颗阴阳玄龙丹 50颗阴阳玄龙丹 心法直升卷 技能·天罚 技能·越战越勇 小魔石 天罚残页)";

// These two lists name goods that cost the same number of another currency.
constexpr std::string_view ForMagicCoins = R"(
玄灵丹 神级宝石精华 皇级宝石精华 帝级宝石精华 真级宝石精华 蛮级宝石精华 鸿蒙紫气 龙纹黑金 50颗玄星石 10颗极冰石胆
一星龙珠 二星龙珠 三星龙珠 四星龙珠 五星龙珠 六星龙珠 七星龙珠)";

constexpr std::string_view ForSpiritStones = R"(
天灵丹 攻击秘术 仙法·越战越勇 仙法·天罚 仙法·真天罚 仙法·治疗术 仙法·圣疗术 仙法·咸鱼跃击 仙法·乾坤一掷
霸级宝石精华 虚级宝石精华 超脱级宝石精华 力量の本源 生命の本源 身法の本源 耐力の本源 三纹清灵丹
圣装碎片 圣器碎片 天晶石 燚焱炎火 淡竹 风茄 茱萸 龙葵)";

std::set<std::string_view> SplitNames(std::string_view text) {
    auto names = Words(text);
    return {names.begin(), names.end()};
}

bool IsForSale(const Row& row) {
    return row.Number("shop") != -1;
}

void CheckShelves(Checker& checker) {
    static const auto money = SplitNames(NeverForIngots), coins = SplitNames(ForMagicCoins),
                      stones = SplitNames(ForSpiritStones);
    std::set<double> shelves;
    for (const Row& row : checker.Rows(Items)) {
        auto name = row.Text("name");
        bool elsewhere = coins.contains(name) || stones.contains(name);
        if (IsForSale(row)) {
            shelves.insert(row.Number("kind"));
            row.Need(!money.contains(name), "shop", "must be -1: it turns into money");
            row.Need(!elsewhere, "shop", "must be -1: another shop sells it for the same number of another currency");
        }
        row.Need(row.Number("price") > 0 || !(IsForSale(row) || elsewhere), "price",
                 "must be above 0 where it is sold");
        // These words are for bundles, of which the shop hands out only the contents. It knows these three for ingots.
        bool swallowed = Contains(name, "颗") || Contains(name, "亿金币");
        row.Need(!swallowed || !IsForSale(row) || name == "1亿金币" || name == "10亿金币" || name == "100亿金币",
                 "name", "holds a word for goods that never reach the bag");
    }
    for (int shelf : {56, 57, 95, 96})
        if (!shelves.contains(shelf))
            checker.Fault(Items,
                          "sells nothing on shelf " + std::to_string(shelf) + ", which the shop opens by itself");
}

// What the home panel pays for a skill book, in ingots.
double BookRefund(const Row& book) {
    double level = book.Number("level"), price = book.Number("price");
    return level == 45 || level == 65 || level == 75 || level == 90 ? price * 0.05 : level == 85 ? price * 0.04 : 500;
}

// What the game buys back must cost more than it pays, or buying and reselling would bring a profit.
void CheckRefunds(Checker& checker) {
    constexpr double starStoneWorth = 28888;                    // ingots
    constexpr double clothPerStone[] = {378, 277, 166, 55, 33}; // by grade
    static const auto recycled = SplitNames("宝石合成符 重铸石 玄铁重剑 绣花针 打狗棒 强化石 精金石 坦桑石 大魔石");
    auto byName = ByText(checker.Rows(Items), "name");
    for (const Row& row : checker.Rows(Items)) {
        double price = row.Number("price"), kind = row.Number("kind");
        if (kind == SpeedScrolls)
            row.Need(price <= 100000, "price", "is above 100000: the repair page pays 90 % of it");
        if (!IsForSale(row))
            continue;
        if (kind == HeartManuals || kind == SkillBooks)
            row.Need(price > BookRefund(row), "price", "is below what the book recycler pays");
        if (recycled.contains(row.Text("name")))
            row.Need(price > 1, "price", "must be above 1, which the forge pays for it");
        if (kind == GemMaterials && row.Text("name").ends_with("原石")) // the 6 bytes are its level: 六级
            if (auto gem = byName.find(std::string(row.Text("name").substr(0, 6)) + "生命宝石"); gem != byName.end())
                row.Need(price >= gem->second->Number("price"), "price", "is below a gem of its level");
    }
    // A gem preset gives its change in 九级体力宝石, at that price.
    constexpr double presetChange = 2300000;
    if (auto gem = byName.find("九级体力宝石"); gem != byName.end())
        gem->second->Need(gem->second->Number("price") < presetChange, "price",
                          "must stay below 2300000, at which a gem preset gives them as change");
    for (int grade = 1; grade <= 5; grade++)
        if (auto cloth = byName.find("棉布" + std::to_string(grade) + "级");
            cloth != byName.end() && IsForSale(*cloth->second))
            cloth->second->Need(cloth->second->Number("price") >= starStoneWorth / clothPerStone[grade - 1], "price",
                                "is below the 玄星石 it can be traded for");
}

// Calls `use` with every item that a fight against the monster drops, and its chance.
template <class Use>
void ForEachDrop(const Row& monster, const std::map<std::string_view, const Row*>& items, Use use) {
    constexpr double certain = 1000000;
    for (std::string_view drop : Split(monster.Text("drops"), "^")) {
        auto parts = Split(drop, "*");
        if (auto item = items.find(parts[0]); item != items.end() && parts.size() == 2)
            use(*item->second, numbers::Parse(parts[1]) / certain);
    }
}

// The ingots that one unit of an item can be turned into at once.
double Worth(const Row& item) {
    static const std::map<std::string_view, double> cards = {
        {"BOSS刷新卡", 100000}, {"副本重置卡", 300000}, {"神壕礼包", 2000000}};
    if (auto card = cards.find(item.Text("name")); card != cards.end())
        return card->second;
    double kind = item.Number("kind"), price = item.Number("price");
    if (item.Text("name").ends_with("元宝"))
        return price;
    return kind == SpeedScrolls ? price * 0.9 : kind == HeartManuals || kind == SkillBooks ? BookRefund(item) : 0;
}

// A role sweeps thousands of normal fights for the energy of a food that it can buy: what they drop must neither pay
// for the food nor feed the next fight.
void CheckLevelDrops(Checker& checker) {
    constexpr double mostIngots = 5, cheapestSweep = 29;
    const BaseRole beginner; // the dearer foods give a stronger role more
    auto items = ByText(checker.Rows(Items), "id"), monsters = ByText(checker.Rows("Config/MonsterTable"), "id");
    for (const Row& map : checker.Rows("Config/BaseMap")) {
        if (map.Number("type") != 1)
            continue;
        for (std::string_view group : Split(map.Text("monsters"), "+")) {
            const Row& monster = *monsters.at(Split(group, "/")[0]);
            double ingots = 0, energy = 0;
            ForEachDrop(monster, items, [&](const Row& item, double chance) {
                ingots += chance * Worth(item);
                energy += chance * FoodEnergy(item.Text("name"), beginner);
            });
            monster.Need(ingots <= mostIngots, "drops",
                         "are worth " + numbers::Fixed(ingots, 1) + " ingots a fight; a normal level may pay 5");
            monster.Need(energy < cheapestSweep, "drops",
                         "give back " + numbers::Fixed(energy, 1) + " energy a fight; the cheapest fight costs 29.76");
        }
    }
}

// A card opens a whole round again; on average a round must bring less than half a card.
void CheckCardDrops(Checker& checker) {
    constexpr struct {
        double type, entries;
        std::string_view card;
    } rounds[] = {{2, 3, "副本重置卡"}, {3, 1, "秘境刷新卡"}, {4, 1, "BOSS刷新卡"}};
    auto items = ByText(checker.Rows(Items), "id"), monsters = ByText(checker.Rows("Config/MonsterTable"), "id");
    for (auto [type, entries, card] : rounds) {
        double cards = 0;
        for (const Row& map : checker.Rows("Config/BaseMap"))
            if (map.Number("type") == type)
                for (std::string_view group : Split(map.Text("monsters"), "+")) {
                    auto parts = Split(group, "/");
                    ForEachDrop(*monsters.at(parts[0]), items, [&](const Row& item, double chance) {
                        if (item.Text("name") == card)
                            cards += entries * chance * (type == 4 ? 1 : numbers::Parse(parts[1]));
                    });
                }
        if (cards >= 0.5)
            checker.Fault("Config/MonsterTable", "a full round drops " + numbers::Fixed(cards, 2) + " " +
                                                     std::string(card) +
                                                     ", which opens the next one; less than half a card may fall");
    }
}

}

void CheckTrade(Checker& checker) {
    CheckShelves(checker);
    CheckRefunds(checker);
    CheckLevelDrops(checker);
    CheckCardDrops(checker);
}

}
