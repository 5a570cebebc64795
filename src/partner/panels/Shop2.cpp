/*
 * Shows the goods in a grid, with gems on one tab and the others on another, and sells the chosen
 * one in a window of its own. The grid hands over a pointer to the item, from which the window
 * takes name, price and text.
 */
#include "partner/Goods.h"
#include "partner/Words.h"
#include "partner/panels/Grid.h"

namespace partner {
namespace {

// The window that sells one good. Open has to come first, since Fill and the buttons dereference
// curItem, which starts as null.
class ShowShopItem : public Page {
public:
    void Start() override {
        OnClick("BuyOne", [this] { Buy(ThePartner(), *curItem, 1); });
        OnClick("BuyTen", [this] { Buy(ThePartner(), *curItem, 10); });
        OnClick("BuyHundred", [this] { Buy(ThePartner(), *curItem, 100); });
    }
    // Keeps the address and no copy, so the item must outlive the window.
    void Open(const Item2& good) {
        curItem = &good;
        node.Show();
    }
    void Fill() override {
        DrawCell(At("Cell"), LookOf(*curItem));
        SetText("Title", GetQualityColor(*curItem));
        SetText("Price", Short(curItem->LSprice) + "K币");
        SetText("Content", curItem->introduce);
        SetText("Owned", "现有" + ConvertNum2(ThePartner().pc.lingshi) + "K币，背包里有" +
                             Text(ThePartner().bag.Count(curItem->id)) + "个");
        Show("BuyTen", !IsSoldOnce(*curItem));
        Show("BuyHundred", !IsSoldOnce(*curItem));
    }

private:
    const Item2* curItem = nullptr; // in the catalogue
};

class Shop2 : public Grid {
public:
    void Shown() override { OpenBag("Prop"); }
    void Fill() override {
        bool gems = curSelect == "Gem";
        auto goods = GoodsOn(ThePartner(), gems ? Shelf::Gems : Shelf::Others);
        ShowCells(goods.size(), "伙伴15级起有宝石出售", [&](Object& cell, std::size_t entry) {
            const Item2* good = goods[entry];
            CellLook look = LookOf(*good);
            // The price replaces the star that LookOf may have put there.
            look.corner = Short(good->LSprice);
            DrawCell(cell, look);
            // Captures the pointer itself, as the goods vector is gone by the time of the click.
            cell.SetOnClick([good] { The<ShowShopItem>().Open(*good); });
        });
        // The condition for books doesn't concern the gem tab. An empty text means that nothing is
        // missing.
        std::string missing = gems ? "" : BooksCondition(ThePartner().pc);
        SetText("Note", missing.empty() ? "伙伴等级越高，货物越多" : missing);
    }
};

const Registered<ShowShopItem> detail{"ShowShopItem"};
const Registered<Shop2> shop{"Shop2"};

}
}
