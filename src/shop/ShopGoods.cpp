/*
 * Decides what each tab offers and carries out purchases. Ingot tabs other than Pet pick goods
 * from the catalogue by number, while the two markets start from lists of names and drop what the
 * role can't buy or use. BuyItem first runs the checks, which change nothing on the role, then
 * settles goods and payment as one trade. Only after that do the counters of limited goods and the
 * currency's books move, and the game is saved last, so that they are stored along with the goods.
 */
#include "shop/ShopGoods.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/BlackMarket.h"
#include "model/ImmortalSkills.h"
#include "model/Limits.h"
#include "model/LoadConfig.h"
#include "model/Markets.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Trade.h"
#include "model/World.h"
#include "progression/Essences.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr int ShopSource = 120; // ingots paid under it count as spent
constexpr int MostAtOnce = 99'999, SpeedShelf = 27, PetFoodShelf = 77;
constexpr double HighestCost = 1e9;

// ---- what is offered

// A good of which a role may buy only a limited number in its life.
struct Allowance {
    std::string_view name;
    // Counts down: CountPurchase takes off the pieces sold, and at zero the good leaves the market
    // list.
    int MMOrpg::*left;
};
constexpr Allowance Allowances[] = {{"攻击秘术", &MMOrpg::gj98},
                                    {"淡竹", &MMOrpg::lvv6},
                                    {"风茄", &MMOrpg::lvv7},
                                    {"茱萸", &MMOrpg::lvv8},
                                    {"龙葵", &MMOrpg::lvv9}};

// Hides market goods the role has no use for: the two pills once their rounds are complete, and an
// immortal skill that is known or whose book is already in the bag. Names ending in "龙珠" need
// cardB; other names pass.
bool IsOffered(const Player& role, std::string_view good) {
    if (good == "玄灵丹")
        return role.mo->HJRound < limits::Rounds;
    if (good == "天灵丹")
        return role.mo->soarCount < limits::Rounds;
    if (good.starts_with("仙法·"))
        return !role.bag.FindItem(good) && !KnowsImmortalSkill(role, good);
    return role.cardB || !good.ends_with("龙珠");
}

int AllowanceLeft(const Player& role, const Item& good) {
    const Allowance* allowance = FindIn(Allowances, good.nickName, &Allowance::name);
    // A good without a row gets MostAtOnce. BuyItem never sells more than that at once, so the
    // allowance check can't refuse it.
    return allowance ? (*role.mo).*allowance->left : MostAtOnce;
}

// The caller picks the field to compare: bigtype for a whole tab, madeType for one shelf. Goods
// keep the order of the catalogue, and those with getInShop at -1 are left out.
std::vector<const Item*> ForSale(float Item::*place, int wanted) {
    constexpr float NotSold = -1;
    std::vector<const Item*> goods;
    for (const Item& item : LoadConfig::instance->library)
        if (item.getInShop != NotSold && numbers::ToInt(item.*place) == wanted)
            goods.push_back(&item);
    return goods;
}

std::vector<const Item*> OnOffer(std::span<const std::string_view> names) {
    std::vector<const Item*> goods;
    for (std::string_view name : names)
        if (const Item* good = LoadConfig::instance->FindItem(std::string(name)))
            goods.push_back(good);
    return goods;
}

// What the shop sells for pets. The catalogue has it among the gems' tools, where the bag shows it too.
std::vector<const Item*> PetFood() {
    constexpr std::string_view stones[] = {"五级原石", "六级原石", "七级原石", "八级原石", "九级原石"};
    return OnOffer(stones);
}

// ---- buying

constexpr std::string_view SoldSingly[] = {"纳戒", "乾坤袋", "玄灵丹", "天灵丹", "攻击秘术"};

// A good that never reaches the bag itself, but brings gold or an item.
struct Bundle {
    std::string_view name;
    double amount;
    const char* item = nullptr; // gold without one
};
constexpr Bundle Bundles[] = {{"1亿金币", 1e8},
                              {"10亿金币", 1e9},
                              {"100亿金币", 1e10},
                              {"10颗极冰石胆", 10, "极冰石胆"},
                              {"50颗玄星石", 50, "玄星石"}};

// A gem essence is sold only to roles that wear enough gems of the grade below it.
struct GemEssence {
    std::string_view name;
    const char* below;
    // The lowest quality that counts. Better gems count too: for the first essence a gem of
    // quality 19 serves as well as one of 17.
    float quality;
};
constexpr GemEssence GemEssences[] = {
    {"霸级宝石精华", "蛮", 17}, {"虚级宝石精华", "霸", 18}, {"超脱级宝石精华", "虚", 19}};

// Whether the role wears the gems that the good requires. If not, tells the player.
bool WearsGemsFor(const Player& role, const Item& good) {
    constexpr int Needed = 18;
    const GemEssence* essence = FindIn(GemEssences, good.nickName, &GemEssence::name);
    if (!essence)
        return true;
    std::ptrdiff_t gems = 0;
    // The gems of all these slots are added up, the last slot included, so the 18 may be spread
    // over the equipment in any way.
    for (int slot = Equipment::Ring + 1; slot <= Equipment::HiddenWeapon; slot++)
        gems += std::ranges::count_if(role.HoleList(slot),
                                      [&](const Item& gem) { return gem.quality >= essence->quality; });
    if (gems < Needed)
        Game().ShowTip(std::string("身上需要穿戴18颗") + essence->below + "级宝石才能购买\n" + GetQualityColor(good));
    return gems >= Needed;
}

// Whether the bag can take another stack. If not, tells the player; warns him while only its few extra places are left.
bool HasRoom(const Player& role) {
    // Asked before anything is known about the good, so even a bundle that brings only gold needs
    // a free stack.
    if (role.bag.FreeStacks() < 1) {
        Game().ShowTip("背包已经达到上限无法购买");
        return false;
    }
    // Only a warning: the purchase goes on.
    if (static_cast<float>(role.bag.itemList.size()) >= role.log->maxItemBagCount)
        Game().ShowTip("警告！背包已经达到上限");
    return true;
}

// The number of the speed shelf is also the mark of a speed good, wherever it is sold.
bool IsSpeed(const Item& good) {
    return numbers::ToInt(good.madeType) == SpeedShelf;
}

// Whether the role still lacks that speed. If not, tells the player.
bool MayBuySpeed(const Player& role, const Item& good) {
    constexpr float Fastest = 10;
    // Either is enough to refuse: the good's id was noted by an earlier purchase, or the role
    // already fights at ten times the speed.
    bool had = Contains(role.log->buyspeed, good.Id()) || role.Fightspeed() >= Fastest;
    if (had)
        Game().ShowRollTip("此物品只能购买一次");
    return !had;
}

std::string PurchasesLeft(const Player& role) {
    return "本周剩余购买次数：" + numbers::Text(role.shtc);
}

// How many the role can still use, those in the bag included.
double LeftToUse(const Player& role, std::string_view item) {
    // What remains of the role's limit for the item, before the bag is looked at; SurplusRefusal
    // takes off the pieces lying there.
    if (item == "玄灵丹")
        return limits::Rounds - role.mo->HJRound;
    if (item == "天灵丹")
        return limits::Rounds - role.mo->soarCount;
    if (item == "攻击秘术")
        return limits::AttackArts - role.mo->ajms;
    // At the cap of maxExp none is of use any more. Below it, the item goes on to LeftToEat like
    // the others.
    if (item == "三纹清灵丹" && role.mo->maxExp >= limits::ExpCapFactor)
        return 0;
    return LeftToEat(role, item);
}

// Why the role can't buy the good, or "". What was asked for must be affordable, even where only one is sold.
std::string Refusal(const Player& role, const Item& good, ShopTab tab, int asked, int sold) {
    // The week's purchases are compared with the pieces asked for. With 5 left, asking for 10 is
    // refused even if the good is sold singly. The next two checks use the pieces really sold. The
    // first reason found is the one the player gets.
    if (tab == ShopTab::CityShop && asked > role.shtc)
        return "剩余次数不足，无法购买\n" + PurchasesLeft(role) +
               "\n每周日签到重置30次\nvip积分每40万可增加一次，上限为20，"
               "次数存储《周日重置，重置前没有消耗的次数会累计到下次》上限为：购买次数*1.65";
    if (int left = AllowanceLeft(role, good); sold > left)
        return "剩余次数不足，无法购买\n最多还可购买" + numbers::Text(left) + "个";
    if (std::string refusal = SurplusRefusal(role, good.nickName, sold); !refusal.empty())
        return refusal;
    double price = PriceOf(role, good);
    // A price of zero or less is refused too, so a good without a price can't be had for nothing.
    if (price <= 0 || Balance(role, CurrencyOf(tab)) < price * asked)
        return std::string(NameOf(CurrencyOf(tab))) + "不足";
    return "";
}

Trade Delivery(const Item& good, int count) {
    Trade trade;
    // A bundle is never given itself. Three of "50颗玄星石" give 150 玄星石, and two of "1亿金币" give 200
    // million gold. Any other good is given as it is.
    const Bundle* bundle = FindIn(Bundles, good.nickName, &Bundle::name);
    if (!bundle)
        trade.Give(good, count);
    else if (bundle->item)
        trade.Give(bundle->item, bundle->amount * count);
    else
        trade.Give(Currency::Gold, bundle->amount * count);
    return trade;
}

// Call it only after the trade has settled. The first three counters grow by one per purchase,
// whatever the count, which fits because these goods are sold singly.
void CountPurchase(Player& role, const Item& good, int count) {
    role.log->buyBagcount += good.nickName == "纳戒";
    role.log->buyItemcount += good.nickName == "乾坤袋";
    role.mo->HJBC += good.nickName == "玄灵丹";
    if (const Allowance* allowance = FindIn(Allowances, good.nickName, &Allowance::name))
        (*role.mo).*allowance->left -= count;
    if (IsSpeed(good))
        role.log->buyspeed += good.Id() + "-";
}

// Notes a purchase and tells the player. Each currency keeps its own books and has its own words.
void RecordPayment(Player& role, const Item& good, ShopTab tab, int count, double paid) {
    World& world = Game();
    std::string bought = "你购买了" + numbers::Text(count) + "个" + GetQualityColor(good);
    if (tab == ShopTab::GodShop) {
        role.mo->setLQ = numbers::ToInt(role.mo->setLQ - paid);
        return world.ShowRollTip(bought + "共消耗灵石*" + numbers::Text(paid));
    }
    // Ingots need no counter here: the source given to Settle already marks them as spent.
    if (tab != ShopTab::CityShop)
        return world.ShowRollTip(bought + "消耗元宝:" + ConvertNum2(paid));
    // Each piece uses up one of the week's purchases, so ten pieces take ten. This comes before
    // the messages, which show what is left afterwards.
    role.chtc += count;
    role.shtc -= count;
    std::string refill = "\n每周日签到重置30次\n最多可累计" + GetNumShift(role);
    world.ShowRollTip(bought);
    world.ShowRollTip(PurchasesLeft(role) + refill);
    world.ShowTip("购买" + GetQualityColor(good) + "成功\n" + PurchasesLeft(role) + "\n剩余魔币：" +
                  ConvertNum3(role.kkb()) + refill);
}
}

// The order matters: the shop opens the gems at position 2 and "Other" at position 1. The VIP
// level changes only the gem shelves, and the sex only the last shelf of "Other".
std::vector<Shelf> ShelvesOf(ShopTab tab, int vip, bool male) {
    constexpr int LastVipOfSmallGems = 5;
    switch (tab) {
    case ShopTab::Prop:
        return {{21, "装备强化"},
                {22, "宝石加工"},
                {SpeedShelf, "加速", "你已经有十倍的战斗速度，不必再买"},
                {25, "特殊道具"}};
    case ShopTab::Gemstone:
        // Up to VIP 5 the four shelves hold grades three to six; from VIP 6 the window moves up to
        // grades four to seven.
        if (vip <= LastVipOfSmallGems)
            return {{54, "三级宝石"}, {55, "四级宝石"}, {56, "五级宝石"}, {57, "六级宝石"}};
        return {{55, "四级宝石"}, {56, "五级宝石"}, {57, "六级宝石"}, {58, "七级宝石"}};
    case ShopTab::Pet:
        return {{75, "宠物进阶", "助战用的天晶石只收灵石\n请到仙坊购买"},
                {76, "宠物蛋", "宠物不用孵化\n399级在洞府》宠物处用灵石召唤"},
                {PetFoodShelf, "宠物道具"}};
    case ShopTab::Material:
        return {{61, "手工材料"}, {62, "特殊材料"}, {63, "杂物"}, {64, "强化材料"}};
    case ShopTab::Book:
        return {{87, "图鉴"}, {88, "心法"}, {89, "技能"}};
    case ShopTab::Other:
        return {{94, "其他"}, male ? Shelf{95, "易容-男"} : Shelf{96, "易容-女"}};
    default:
        // The two markets have no shelves, and the shop hides the shelf bar for them.
        return {};
    }
}

std::vector<const Item*> GoodsOf(const Player& role, ShopTab tab) {
    // Must come before the test for ingots. Pets cost ingots too, and would otherwise be looked up
    // by bigtype 4.
    if (tab == ShopTab::Pet)
        return PetFood();
    // The value of the tab is the bigtype itself, so renumbering ShopTab would change what the
    // tabs sell.
    if (CurrencyOf(tab) == Currency::Ingots)
        return ForSale(&Item::bigtype, static_cast<int>(tab));
    auto goods = OnOffer(MarketGoods(CurrencyOf(tab)));
    // These two limits shorten only the market lists; goods for ingots are listed even when
    // BuyItem would refuse them.
    std::erase_if(goods,
                  [&](const Item* good) { return !IsOffered(role, good->nickName) || AllowanceLeft(role, *good) < 1; });
    return goods;
}

std::vector<const Item*> GoodsOnShelf(int kind) {
    // The pet shelf holds the same named stones as the whole pet tab, so it isn't searched by
    // madeType.
    return kind == PetFoodShelf ? PetFood() : ForSale(&Item::madeType, kind);
}

Currency CurrencyOf(ShopTab tab) {
    return tab == ShopTab::CityShop  ? Currency::MagicCoins
           : tab == ShopTab::GodShop ? Currency::SpiritStones
                                     : Currency::Ingots;
}

std::string SurplusRefusal(const Player& role, std::string_view item, int count) {
    // Pieces in the bag count as used. With 3 uses left and 2 in the bag, one more is accepted and
    // two are refused.
    double missing = LeftToUse(role, item) - role.bag.Count(item);
    if (count <= missing)
        return "";
    return "算上背包里的，" + ColouredName(item) +
           (missing < 1 ? "已经够用到上限了" : "最多还用得上" + numbers::Text(numbers::ToInt(missing)) + "个");
}

bool BuyItem(Player& role, const Item& good, ShopTab tab, int quantity) {
    // The checks run from left to right and stop at the first that fails, so the player isn't
    // given a second refusal.
    if (!WearsGemsFor(role, good) || !HasRoom(role) || (IsSpeed(good) && !MayBuySpeed(role, good)))
        return false;
    // Zero or less becomes 1, and more than 99,999 becomes 99,999. A speed good is one piece from
    // the start, so its price is checked for one only.
    int asked = IsSpeed(good) ? 1 : std::clamp(quantity, 1, MostAtOnce);
    // Here the asked number is kept beside the sold one. Asking for 5 of a singly sold good needs
    // money for 5, but takes the price of one.
    int sold = Has(SoldSingly, good.nickName) ? 1 : asked;
    if (Game().Refuses(Refusal(role, good, tab, asked, sold)))
        return false;
    double price = PriceOf(role, good);
    // This limit also goes by the number asked for: 60,000 pieces at 20,000 make 1.2 billion and
    // are refused, while exactly one billion passes.
    if (price * asked > HighestCost) {
        Game().ShowTipALL("单次购买不能超过10亿元宝");
        return false;
    }

    // The fraction is cut from the total, not from the unit price: three pieces at 1.5 cost 4, not
    // 3.
    double paid = std::trunc(price * sold);
    Trade trade = Delivery(good, sold);
    trade.Take(CurrencyOf(tab), paid);
    // When the trade fails, the function leaves before any limit is used up or anything is saved.
    if (!trade.Settle(ShopSource))
        return false;
    CountPurchase(role, good, sold);
    RecordPayment(role, good, tab, sold, paid);
    Game().SaveGame(false);
    return true;
}
