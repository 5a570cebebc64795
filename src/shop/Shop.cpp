/*
 * Draws the shop and hands purchases to BuyItem. OpenShop sets the tab, OpenShelf the shelf and
 * first page, and Redraw then fills the shelf bar and the list of goods from them. A click on a
 * good leads to Inspect, whose callback buys and lists the goods anew. ShowGoods also stores the
 * balance it shows in purse, which Update compares with the real one, so a change of money from
 * elsewhere redraws the list.
 */
#include "shop/Shop.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "inventory/ItemDetail.h"
#include "inventory/ItemSlot.h"
#include "model/Markets.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "shell/PagedList.h"
#include "shell/Pages.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr int GoodsPerPage = 27;

struct TabButton {
    const char* name;
    ShopTab tab;
    // A position in the list from ShelvesOf, not a shelf's kind. Position 2 of the gems is kind 56
    // up to VIP 5 and kind 57 above that.
    int firstShelf = -1; // which of its shelves it opens with; all of them otherwise
};
constexpr TabButton TabButtons[] = {
    {"Prop", ShopTab::Prop},         {"Gemstone", ShopTab::Gemstone, 2},
    {"Pet", ShopTab::Pet},           {"Material", ShopTab::Material},
    {"Book", ShopTab::Book},         {"Other", ShopTab::Other, 1},
    {"CityShop", ShopTab::CityShop}, {"GodShop", ShopTab::GodShop},
};

// The result of the search is used without a test for "not found", so each ShopTab needs its row
// in TabButtons.
const TabButton& ButtonOf(ShopTab tab) {
    return *std::ranges::find(TabButtons, tab, &TabButton::tab);
}

// Cuts the fraction off instead of rounding: 99.9 becomes 99, so the player isn't shown a coin he
// doesn't have.
std::string Amount(double amount) {
    return (amount < 0 ? "-" : "") + ConvertNum2(std::trunc(amount));
}

const Registered<Shop> registered{"Shop"};
}

void Shop::Enter() {
    vip = Player::current->Vip();
    // The handlers may keep a reference to the button, since TabButtons lasts as long as the
    // program.
    for (const TabButton& button : TabButtons)
        Bar().At(button.name).OnClick([this, &button] { OpenShop(button.tab); });
    OnClick("Up", [this] { TurnPage(-1); });
    OnClick("Down", [this] { TurnPage(1); });
}

// Keeps the balance up to date: fights go on behind the shop, and pay.
void Shop::Update() {
    // ShowGoods and not Redraw: the latter would close an open item window and scroll the list
    // back to the top whenever money comes in.
    if (Balance(*Player::current, CurrencyOf(tab)) != purse)
        ShowGoods();
}

void Shop::OpenShop(ShopTab shown) {
    tab = shown;
    const TabButton& button = ButtonOf(tab);
    HighlightTab(Bar(), button.name);
    OpenShelf(button.firstShelf < 0 ? WholeTab : ShelvesOf(tab, vip, Player::current->sex)[button.firstShelf].kind);
}

void Shop::OpenShelf(int kind) {
    shelf = kind;
    page = 0;
    Redraw();
    // Must follow Redraw, which decides whether "Empty" is shown. As the tip is given here and not
    // in ShowGoods, it comes once per opened shelf and not with each change of the balance.
    if (At("Empty").IsShown())
        Game().ShowRollTip("当前货架已售空");
}

// Turns the pages of the whole tab, even from a shelf.
void Shop::TurnPage(int pages) {
    shelf = WholeTab;
    // The page number carries over from the shelf: "Down" on a shelf's first page asks for the
    // second page of the tab.
    page += pages;
    Redraw();
}

void Shop::Redraw() {
    ItemDetail::instance->Close();
    ShowShelves();
    ShowGoods();
    At("Viewport").Get<ScrollView>()->ScrollTo(0);
}

void Shop::ShowShelves() {
    auto shelves = ShelvesOf(tab, vip, Player::current->sex);
    Object& bar = At("Type");
    std::string chosen;
    for (int i = 0; i < bar.ChildCount(); i++) {
        Object& button = bar.Child(i);
        button.Show(i < std::ssize(shelves));
        // Buttons beyond the last shelf stop here, because there is no shelves[i] for them.
        if (!button.IsShown())
            continue;
        button.SetText(shelves[i].label);
        // The kind is copied, since the list of shelves is gone by the time of the click.
        button.SetOnClick([this, kind = shelves[i].kind] { OpenShelf(kind); });
        if (shelves[i].kind != shelf)
            continue;
        chosen = button.name;
        SetText("Empty/Advice", shelves[i].advice);
    }
    HighlightTab(bar, chosen);
    bar.Show(!shelves.empty());
    Show("PetMarket", tab == ShopTab::Pet);
    Show("BlackMarket", tab == ShopTab::CityShop);
    Show("ImmortalMarket", tab == ShopTab::GodShop);
}

void Shop::ShowGoods() {
    const Player& role = *Player::current;
    std::string currency(NameOf(CurrencyOf(tab)));
    // Set before the cells are filled: their prices turn green or red by this same balance.
    purse = Balance(role, CurrencyOf(tab));
    SetText("Purse", currency + " <color=gold>" + Amount(purse) + "</color>");
    SetText("BlackMarket/Note", "本周剩余购买次数：" + numbers::Text(role.shtc) + "，每周日签到补充");

    auto goods = shelf == WholeTab ? GoodsOf(role, tab) : GoodsOnShelf(shelf);
    // Rounds up: 27 goods make one page, 28 make two, and none make zero pages.
    int count = static_cast<int>(goods.size()), pages = (count + GoodsPerPage - 1) / GoodsPerPage;
    ShowPageWithButtons(node, "Viewport/Content/Good", count, page, [&](Object& cell, int entry) {
        const Item& good = *goods[entry];
        double price = PriceOf(role, good);
        ShowInSlot(cell.At("Slot"), good);
        cell.At("Text").SetText(GetQualityColor(good));
        cell.At("Price").SetText(GreenOrRed(Amount(price), price <= purse) + " " + currency);
        // The reference leads to the catalogue's record, not into the local list, so it still
        // holds when the cell is clicked.
        cell.SetOnClick([this, &good] { Inspect(good); });
    });
    SetText("Page", pages > 1 ? numbers::Text(page + 1) + "/" + numbers::Text(pages) : "");
    Show("Viewport", count > 0);
    Show("Empty", count == 0);
}

void Shop::Inspect(const Item& good) {
    const Player& role = *Player::current;
    std::string price = std::string(NameOf(CurrencyOf(tab))) + "价格:" + numbers::WholeText(PriceOf(role, good)) +
                        "<color=#93a19d>　现有 " + Amount(purse) + "</color>";
    auto buy = [this, &good](int count) {
        // After a refusal the item window stays open, so the player can try another count.
        if (!BuyItem(*Player::current, good, tab, count))
            return;
        ItemDetail::instance->Close();
        // Besides the balance, this refreshes the week's purchases and drops a market good whose
        // allowance is now used up.
        ShowGoods();
    };
    ItemDetail::instance->ShowItem(std::make_shared<Item>(good), ItemState::YBShop, buy, price);
}
