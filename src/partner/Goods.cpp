/*
 * Sells catalogue items to the partner for K coins. One rule decides what is on sale, and both the
 * shelves and the purchase apply it, so a good that was shown is tested again when it is bought.
 * The two skill books follow a wider rule than the other goods.
 */
#include "partner/Goods.h"
#include "model/GameConfig.h"
#include "partner/Growth.h"
#include "partner/Skills.h"
#include "partner/Words.h"

namespace partner {
namespace {

// Both must be exceeded before the shop sells the two books.
constexpr int BooksAboveYuan = 300, BooksAboveLevel = 60;

bool MayBuyBooks(const PlayerCopy& pc) {
    return pc.log.allRMB > BooksAboveYuan && pc.level > BooksAboveLevel;
}

bool IsOnSale(const PlayerCopy& pc, const Item2& good) {
    bool listed = good.shop == 1 && good.useLevel <= pc.level;
    // A known book isn't sold again. An unknown one is on sale when the catalogue lists it for the
    // partner's level, or when both book limits are exceeded.
    return IsSoldOnce(good) ? !Knows(pc, good.id) && (listed || MayBuyBooks(pc)) : listed;
}

}

// The pointers refer to the catalogue's own items, so they hold as long as that list isn't
// changed.
std::vector<const Item2*> GoodsOn(const Partner& p, Shelf shelf) {
    std::vector<const Item2*> goods;
    for (const Item2& good : LoadConfig::instance->itemlist)
        if ((good.bigType == "宝石") == (shelf == Shelf::Gems) && IsOnSale(p.pc, good))
            goods.push_back(&good);
    // Puts the books last and otherwise keeps the catalogue's order.
    std::ranges::stable_partition(goods, [](const Item2* good) { return !IsSoldOnce(*good); });
    return goods;
}

bool IsSoldOnce(const Item2& good) {
    return good.id == Wrath || good.id == Frenzy;
}

std::string BooksCondition(const PlayerCopy& pc) {
    if (MayBuyBooks(pc) || (Knows(pc, Wrath) && Knows(pc, Frenzy)))
        return "";
    if (!GameConfig::Payments() && pc.log.allRMB <= BooksAboveYuan)
        return "天罚和越战越勇要K币充值才上架，这个版本没有开放充值";
    return "天罚和越战越勇：伙伴超过" + Text(BooksAboveLevel) + "级（现在" + Text(pc.level) + "级），K币充值超过" +
           Text(BooksAboveYuan) + "元（现在" + Text(pc.log.allRMB) + "元）后上架";
}

void Buy(Partner& p, const Item2& good, int count) {
    // IsOnSale doesn't look into the bag, so a book that was bought but not yet learned is caught
    // here.
    if (IsSoldOnce(good) && (count > 1 || Knows(p.pc, good.id) || p.bag.Count(good.id) > 0))
        return p.world.ShowTip("该技能只能购买1次");
    if (count < 1 || !IsOnSale(p.pc, good))
        return;
    // Multiplied in 64 bits, since 3,000 pieces at 1,000,000 would overflow an int.
    auto price = static_cast<float>(std::int64_t{count} * good.LSprice);
    if (price > p.pc.lingshi)
        return p.world.ShowTip("你需要去找一些宝藏或者打败一些怪物，以赚取更多的财富。");
    AddLingshi(p.pc, -price);
    p.bag.AddItem(good.id, count);
    p.world.ShowToast("购买成功，失去K币*" + ConvertNum2(price));
    p.RefreshAndSave();
}

}
