#pragma once
#include "progression/MaterialSlots.h"
#include "shell/LivePanel.h"

// The page of one track of slots, laid out by material-slots.xml. In scenes the four pages are called "FireInfinite",
// "HolyAttire", "Sacraments" and "PetHelp".
class MaterialSlotPage : public LivePanel {
public:
    explicit MaterialSlotPage(const slots::Track& track) : track(track) {}

    void Start() override;

private:
    void Fill() override;
    void FillOffer(Player& role);
    std::optional<int> CheapestFree() const;

    const slots::Track& track;
    std::vector<Object*> items; // made when the page is first seen: there are hundreds
};
