#pragma once
#include "equipment/GemMerchant.h"
#include "shell/LivePanel.h"

// The gem merchant's stall on the home's event tab: a level, how many at once, and a press on the kind.
class GemMerchantPanel : public LivePanel {
public:
    void Start() override;
    void Shown() override;
    void Hidden() override { node.Hide(); }

private:
    void RegisterGemsMan(int count);
    void ChooseLevel(int chosen);
    void Fill() override;
    void Gem(const Item& gem);

    int level = FirstMerchantLevel;
    int shift = 1; // how many a purchase brings, where the level allows it
};
