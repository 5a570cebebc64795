#pragma once
#include "shell/Panel.h"
#include "shop/ShopGoods.h"

// The tab "Shop": goods for ingots, magic coins and spirit stones.
class Shop : public TabPage {
public:
    void Enter() override;
    void Open() override { OpenShop(ShopTab::Prop); }
    void TabChosen(const std::string& chosen) override { OnCanvas("MuteBG").Show(chosen == node.name); }
    void Update() override;

    // Shows a tab from its first page. The shop must be the chosen page of the bottom bar.
    void OpenShop(ShopTab shown);

private:
    void OpenShelf(int kind);
    void TurnPage(int pages);
    void Redraw();
    void ShowGoods();
    void ShowShelves();
    void Inspect(const Item& good);

    static constexpr int WholeTab = 0;
    ShopTab tab = ShopTab::Prop;
    int shelf = WholeTab;
    int page = 0;
    int vip = 0;      // the role's VIP level when it entered, which decides which gems are sold
    double purse = 0; // the balance that is shown
};
