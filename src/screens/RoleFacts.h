#pragma once
#include "shell/Facts.h"

class Player;

// What the role's pages say of it. In the immortal realm other values count, and other ones are told.

// "[筑基]", and "[筑基](可突破)" at the realm's last level.
std::string RealmTitle(const Player& role);

struct TwoColumns {
    Facts left, right;
};
TwoColumns StatusSummary(const Player& role);
// The fighting values, and the summary below them.
TwoColumns StatusDetails(const Player& role);

// The two month cards and the sign-ins.
Facts CardFacts(const Player& role);
// Every lasting bonus, with where it comes from.
Facts BonusFacts(const Player& role);
