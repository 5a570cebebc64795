#pragma once
#include "shell/LivePanel.h"

// The four accessories on the home's event tab: what each is, and what its next step takes.
class AccessoryCards : public LivePanel {
public:
    void Start() override;

private:
    struct Card;
    static const Card Cards[];

    void Fill() override;
    void FillTrack(const Player& role, const Card& card);
    void FillMagicWeapon(const Player& role);
    void RefreshAfterPurchase();
};
