#pragma once
#include "engine/Component.h"
#include "shell/Facts.h"

class Player;

// What the beast's page tells of its gifts. The role's values are counted elsewhere.
Facts BeastFacts(const Player& role);

// The outer city's page of the divine beast.
class DivineBeast : public Component {
public:
    void Shown() override;
};
