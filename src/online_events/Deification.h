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
    FIELD(bool, ios); // where its first entry came from
};

class DeifyBase {
    RECORD(DeifyBase)
    FIELD(std::vector<DeifyGroup>, numberlist);
};

Conditions UploadConditions(const Entrant& me);
// Who is entered needs this, too, to be listed.
Condition Mighty(float power);
void Enter(DeifyBase& db, const Entrant& me);
Standings Rank(const DeifyBase& db, const Entrant& me);

}
