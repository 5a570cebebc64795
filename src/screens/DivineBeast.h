#pragma once
#include "engine/Component.h"
#include "shell/Facts.h"

class Player;

// What the beast says of its gifts. Attack, defence and life are its own estimate.
Facts BeastFacts(const Player& role);
// Those three as they count in the role's values.
Facts CountedBeastFacts(const Player& role);

// The outer city's page of the divine beast.
class DivineBeast : public Component {
public:
    void Shown() override;
};
