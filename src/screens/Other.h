#pragma once
#include "engine/Component.h"
#include <string>

// The home panel: the workshop, the farm, the pets, the events, and the game's own settings, repairs and makers.
class Other : public Component {
public:
    void Start() override;
    // Shows one tab: "Make", "About", "Set", "Event", "Fix", "Pet" or "Farm".
    void SelectNode(const std::string& tab);
};
