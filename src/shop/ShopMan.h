#pragma once
#include "shell/MarkerComponents.h"
#include "shop/Exchanges.h"

// The window in which a merchant of the event tab lays out his goods.
class ShopMan : public ClosesWithTab {
public:
    void Start() override;
    void RoleChanged(bool /*details*/) override {
        if (node.IsVisible())
            ShowGoods();
    }

    void RegisterStoneShop();
    void RegisterSuperBook();

private:
    void Open(const Exchange& merchant, int button);
    void ShowGoods();
    void Ask(const Swap& swap);
    void Buy(const Swap& swap);

    const Exchange* exchange = &StoneShop;
    int batch = 1;
};
