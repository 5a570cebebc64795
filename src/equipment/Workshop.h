#pragma once
#include "equipment/Crafting.h"
#include "shell/LivePanel.h"
#include <optional>

// The home's page "Make": it crafts pieces out of cloth, and leads to the work on worn ones (WornList).
class Workshop : public LivePanel {
public:
    void Start() override;
    void Shown() override;

private:
    int Chosen(const char* dropdown);
    int ChosenBand();
    void Fill() override;
    void ChooseMaterial(int entry);
    // What the dropdowns order. If it can't be made, tells the player and returns nothing.
    std::optional<CraftOrder> Order();
    void Preview();
    void Make();
    Task MakeEquipment(CraftOrder order, int size);
    void ArtifactChange();
};
