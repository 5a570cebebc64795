#pragma once
#include "guild/GangGoods.h"
#include "guild/GangPage.h"

class GangShop : public GangPage {
public:
    void Start() override;
    void Shown() override;
    bool MayOpen() override;
    void Fill(const Gang& gang) override;

private:
    void SetQuantity(int wanted);
    void Offer(const GangGood& good);

    int quantity = 0; // of the next purchase; 0 is all that is left
};
