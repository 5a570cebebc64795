#pragma once
#include "shell/Panel.h"
#include <string>

// The home panel: the workshop, the farm, the pets, the events, and the game's own settings, repairs and makers.
class Other : public TabPage {
public:
    void Start() override;
    bool MayOpen() override;
    bool AllowsTab(const std::string&) override { return !locked; }
    void LockForMaintenance() override;
    void Hidden() override;
    void Open() override { SelectNode("Make"); }
    // Shows one tab: "Make", "About", "Set", "Event", "Fix", "Pet" or "Farm".
    void SelectNode(const std::string& tab);

private:
    bool locked = false; // "About" is the only page then, whatever else would lead to another
};
