#pragma once
#include "shell/LivePanel.h"

class Dropdown;

// The gem merchant's stall on the home's event tab: a list of the kinds for each level, and how many at once.
class GemMerchantPanel : public LivePanel {
public:
    void Start() override;
    void Shown() override;
    void Hidden() override { node.Hide(); }

private:
    void RegisterGemsMan(int count);
    void AddDic(int level);
    void Fill() override;
    void Gem(int level, int entry);
    Dropdown& ListOf(int level);

    int shift = 1; // how many a purchase brings, where the level allows it
};
