#pragma once
#include "progression/MaterialSlots.h"
#include "shell/Panel.h"

// The page of one track of slots, material-slots.xml. Scenes know it as "FireInfinite", "HolyAttire", "Sacraments" and
// "PetHelp".
class MaterialSlotPage : public Panel {
public:
    explicit MaterialSlotPage(const slots::Track& track) : track(track) {}

    void Start() override;
    void Shown() override { Fill(); }
    void RoleChanged(bool details) override;

private:
    void Fill();
    void FillOffer(Player& role);
    std::optional<int> CheapestFree() const;

    const slots::Track& track;
    std::vector<Object*> items; // made when the page is first seen: there are hundreds
};
