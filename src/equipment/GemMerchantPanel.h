#pragma once
#include "equipment/GemMerchant.h"
#include "shell/Panel.h"

// The gem merchant's stall on the home's event tab: a level, how many at once, and a press on the kind.
class GemMerchantPanel : public Panel {
public:
    void Start() override;
    void Shown() override;
    void Hidden() override { node.Hide(); }
    void RoleChanged(bool details) override;

private:
    void RegisterGemsMan(int count);
    void ChooseLevel(int chosen);
    void Fill();
    void Gem(const Item& gem);

    int level = FirstMerchantLevel;
    int shift = 1; // how many a purchase brings, where the level allows it
};
