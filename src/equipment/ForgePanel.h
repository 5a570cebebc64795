#pragma once
#include "shell/LivePanel.h"

// The city's forge: the tiers of god pieces, the highest gems, and the exchanges of surplus goods.
class ForgePanel : public LivePanel {
public:
    void Start() override;
    void Shown() override;

private:
    void Fill() override;
    void ShowExchanges();
    void UpEquipment();
    void GemChange(int level);
    void ShowGems();

    int gemLevel = 0; // of the gems in the window "GemPanel"
};
