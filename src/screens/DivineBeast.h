#pragma once
#include "engine/Component.h"
#include "shell/Facts.h"

class Player;

// What the beast claims to give. Its numbers for attack, defence and life are only an estimate.
Facts BeastFacts(const Player& role);
// The attack, defence and life that the beast really adds to the role's values.
Facts ActualBeastFacts(const Player& role);

// The outer city's page of the divine beast.
class DivineBeast : public Component {
public:
    void Shown() override;
};
