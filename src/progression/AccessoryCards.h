#pragma once
#include "shell/Panel.h"

// The four accessories on the home's event tab: what each is, and what its next step takes.
class AccessoryCards : public Panel {
public:
    void Start() override;
    void Shown() override { Fill(); }
    void RoleChanged(bool details) override;

private:
    struct Card;
    static const Card Cards[];

    void Fill();
    void FillTrack(const Player& role, const Card& card);
    void FillMagicWeapon(const Player& role);
    void Bought();
};
