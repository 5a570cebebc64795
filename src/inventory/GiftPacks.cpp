#include "inventory/GiftPacks.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "inventory/AccessoryExchange.h"
#include "inventory/ItemUse.h"
#include "model/Batch.h"
#include "model/LoadConfig.h"
#include "model/World.h"

namespace {
constexpr const char* Orbs[] = {"青龙宝珠", "白虎宝珠", "朱雀宝珠", "玄武宝珠"};

// The goods in a single line, since only the first few of many toasts would be seen.
std::string InOneLine(const Rewards& goods) {
    return RewardsText(goods, "、");
}

// ---- VIP packs

constexpr int HighestVip = 13;

// The pill that comes with a VIP level, or "".
std::string PillOf(int level) {
    return level == 12 ? "虚灵丹" : level == 11 ? "造化丹" : level == 9 ? "化神丹" : "";
}

void OpenVipPack(ItemUse& use, int level) {
    World& world = Game();
    auto goods = VipPack(level);
    if (std::string pill = PillOf(level); !pill.empty())
        goods.push_back({pill, 1});
    int room = use.role.bag.FreeStacks() + (use.item->Count() < 2); // using the last pack frees its place
    if (int missing = PlacesFor(use.role, goods) - room; missing > 0)
        return world.ShowRollTip("使用该该礼包还需要" + numbers::Text(missing) + "个空间");
    if (!use.Pay(1, GiftOf(goods)))
        return;
    world.ShowRollTip("打开" + numbers::Text(level) + "VIP礼包,获得 " + InOneLine(goods));
    for (const Reward& packed : goods)
        ExchangeForAccessory(packed.name);
}

// ---- the tycoon's pack

constexpr std::pair<const char*, int> TycoonGoods[] = {
    {"BOSS刷新卡", 8}, {"副本重置卡", 4}, {"秘境刷新卡", 3}, {"青龙宝珠", 210}, {"朱雀宝珠", 210},
    {"白虎宝珠", 210}, {"玄武宝珠", 210}, {"龙鳞", 160},     {"龙血石", 135},   {"空冥石", 90},
};

// Opens tycoon's packs. Where other items would take a wrong entry for 1, none is opened: they are too dear for a slip
// of the finger.
void OpenTycoonPacks(ItemUse& use) {
    if (use.Requested() < 1)
        return Game().ShowRollTip("请输入大于0的整数");
    int packs = use.Left();
    Rewards goods;
    for (auto [name, count] : TycoonGoods)
        goods.push_back({name, numbers::ToInt(static_cast<double>(count) * packs)});
    if (!use.Pay(packs, GiftOf(goods)))
        return;
    Game().ShowRollTip("打开神壕礼包,获得 " + InOneLine(goods));
    use.Say("消耗了 " + numbers::Text(packs) + " 个神壕礼包", true);
}

// ---- the packs of the dusk

constexpr int OrbsOfDusk = 233;
constexpr int LuckyBelow[] = {10, 20, 30, 50, 70, 90, 120, 150, 200}; // by the pack's level
constexpr int FirstWithTwoExtras = 7;

// The chance of an extra is out of 100.
struct Extra {
    const char* name;
    int count, chance;
};
constexpr Extra Extras[] = {
    {"七级の原石", 1, 15}, {"八级の原石", 1, 15}, {"九级の原石", 1, 20}, {"副本重置卡", 3, 18},
    {"BOSS刷新卡", 3, 9},  {"秘境刷新卡", 3, 9},  {"青椒肉丝", 10, 9},   {"神壕礼包", 1, 5},
};

struct Honour {
    const char* headline;
    int title;
};
constexpr Honour Honours[] = {
    // headings by the number of extras, from one on
    {"<size=43><color=orange>黄昏讨伐者</color></size>\n", 9},
    {"<size=36><color=orange>运气太好了，居然获得了特殊奖励！</color></size>\n", 1},
    {"<size=80><color=white>欧皇？？？</color></size>\n", 2},
    {"<size=43><color=red>吾乃豹子头零充是也！</color></size>\n", 3},
    {"<size=43><color=red>朕想要的从来就没有得不到的！</color></size>\n", 4},
};

// The entry of the table on which a random number from 0 to 99 falls.
template <class Entry, std::size_t Count>
const Entry& Drawn(const Entry (&entries)[Count]) {
    int dice = Random::Whole(0, 99);
    std::size_t at = 0;
    while (at + 1 < Count && dice >= entries[at].chance)
        dice -= entries[at++].chance;
    return entries[at];
}

// The luck of the next pack. It is drawn ahead and saved, so that starting the game again changes nothing.
int NextLuck(std::vector<int>& queue) {
    constexpr int ahead = 20, highest = 999;
    while (queue.empty())
        for (int i = 0; i < ahead; i++)
            queue.push_back(Random::Whole(1, highest));
    return queue.front();
}

int CountExtras(int level, int luck) {
    constexpr struct { int extras, chance; } lucky[] = {{5, 5}, {4, 10}, {3, 30}, {2, 55}};
    if (luck < LuckyBelow[level - 1])
        return Drawn(lucky).extras;
    return level >= FirstWithTwoExtras ? 2 : 1;
}

// Shows important news in a dialog that only its button closes, not a press beside it.
void Proclaim(const std::string& text) {
    ScopedSwitch heard(World::noshowtip, false);
    Game().ShowDialog({.text = text, .insistent = true});
    Game().ShowRollTip(text);
    Game().ShowRollTip("获得了新的称号");
}

void OpenDusk(ItemUse& use, int level) {
    auto& queue = use.role.mo->uhhL;
    int extras = CountExtras(level, NextLuck(queue));
    std::string opened = "开启" + numbers::Text(level) + "级黄昏礼包";
    std::string news = Honours[extras - 1].headline;
    Rewards orbs;
    for (const char* orb : Orbs)
        orbs.push_back({orb, OrbsOfDusk});
    Trade trade = GiftOf(orbs);
    for (int i = 0; i < extras; i++) {
        const Extra& extra = Drawn(Extras);
        trade.Give(extra.name, extra.count);
        news += "\n" + opened + "额外获得" + RewardsText({{extra.name, extra.count}});
    }
    if (!use.Pay(1, std::move(trade)))
        return;

    queue.erase(queue.begin());
    use.role.log->dusk += extras;
    use.role.log->du++;
    use.role.titles.push_back(Honours[extras - 1].title);
    Game().ShowRollTip(opened + "得到" + InOneLine(orbs));
    Proclaim(news);
}
}

std::string VipPackName(int level) {
    return level == 0 ? "首充礼包" : "VIP" + numbers::Text(level) + "礼包";
}

Rewards VipPack(int level) {
    constexpr std::size_t names = 1, firstPack = 2, firstGoods = 2;
    constexpr auto scoreCard = "6001362"; // never packed
    Rewards goods;
    auto rows = Split(Resources::Text("Config/Card"), "#");
    std::size_t pack = firstPack + static_cast<std::size_t>(level);
    if (pack >= rows.size())
        return goods;
    auto ids = Split(rows[names], ","), counts = Split(rows[pack], ",");
    for (std::size_t i = firstGoods; i < std::min(ids.size(), counts.size()); i++) {
        int count = numbers::ParseInt(counts[i]);
        auto item = count > 0 && ids[i] != scoreCard ? GetItem(ids[i], ById) : nullptr;
        if (item)
            goods.push_back({item->nickName, count});
    }
    return goods;
}

namespace {
void AddGiftPacks(ItemEffects& effects) {
    for (int level = 0; level <= HighestVip; level++)
        effects[VipPackName(level)] = [level](ItemUse& use) { OpenVipPack(use, level); };
    effects["神壕礼包"] = OpenTycoonPacks;
    for (int level = 1; level <= static_cast<int>(std::size(LuckyBelow)); level++)
        effects[numbers::Text(level) + "级黄昏礼包"] = [level](ItemUse& use) { OpenDusk(use, level); };
}

const RegisteredEffects registered{AddGiftPacks};
}
