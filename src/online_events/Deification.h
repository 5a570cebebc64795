#pragma once
#include "online_events/Entrant.h"
#include "shell/Standings.h"

// The strongest roles of all areas, as each was at its last sign-in.
namespace deification {

class DeifyGroup {
    RECORD(DeifyGroup)
    FIELD(int, server, 1);
    FIELD(std::string, nick, "新手村的村长鸭");
    FIELD(int, id, 250);
    FIELD(float, lv, 255);
    FIELD(float, ce, 1e19F);
    FIELD(bool, ios); // whether its first entry came from an iPhone
};

class DeifyBase {
    RECORD(DeifyBase)
    FIELD(std::vector<DeifyGroup>, numberlist);
};

Conditions UploadConditions(const Entrant& me);
// The condition that an entry must also meet to be listed.
Condition ListingCondition(float power);
void Enter(DeifyBase& db, const Entrant& me);
Standings Rank(const DeifyBase& db, const Entrant& me);

}
