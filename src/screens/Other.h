#pragma once
#include "shell/Panel.h"
#include <string>

// The home panel: the workshop, the farm, the pets, the events, the settings, the repairs, and the pages about the
// game.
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
    bool locked = false; // for maintenance: "About" is the only page that opens
};
