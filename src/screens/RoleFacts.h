#pragma once
#include "shell/Facts.h"

class Player;

// What the role's pages say about the role. In the immortal realm other values count, and are shown instead.

// The role's realm: "[筑基]", or "[筑基](可突破)" at the realm's last level.
std::string RealmTitle(const Player& role);

struct TwoColumns {
    Facts left, right;
};
TwoColumns StatusSummary(const Player& role);
// The role's fighting values, with the status summary below them.
TwoColumns StatusDetails(const Player& role);

// The time left on the two month cards, and the number of sign-ins.
Facts CardFacts(const Player& role);
// Every lasting bonus, with where it comes from.
Facts BonusFacts(const Player& role);
