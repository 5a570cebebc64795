#pragma once
#include "equipment/Crafting.h"
#include "shell/LivePanel.h"
#include <optional>

// The home's page "Make": it crafts pieces of cloth, and leads to the work on worn ones (WornList).
class Workshop : public LivePanel {
public:
    void Start() override;
    void Shown() override;

private:
    int Chosen(const char* dropdown);
    int ChosenBand();
    void Fill() override;
    void ChooseMaterial(int entry);
    // None, after a tip, while the dropdowns name nothing that can be made.
    std::optional<CraftOrder> Order();
    void Preview();
    void Make();
    Task MakeEquipment(CraftOrder order, int size);
    void ArtifactChange();
};
