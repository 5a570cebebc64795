#pragma once
#include "guild/BossRounds.h"

// A write of the guild that costs or pays, as the role notes it until the server answers; see "server/Unanswered.h".
// A game writes one after the other and looks for the last before it sends the next, so one note is enough.
class Deed {
    RECORD(Deed)
    enum Kind { Donated, Fought, Claimed, Upgraded, HandedOver };

    FIELD(Kind, kind);
    FIELD(std::string, subject); // the win that was claimed, the building's button, the heir's id
    FIELD(int, number);          // the donation's units, the claimer's place
    FIELD(RoleTallies, tallies);
    FIELD(int, mark); // what the guild shows once it has the deed
    FIELD(std::int64_t, sent);

    // Before that guild is sent.
    void Note(const Gang& changed);
    static void Strike();
    // Whether a guild that has just come from the server has the noted deed. One that never arrived is forgotten.
    static bool Arrived(const Gang& fresh);
    // The role's side of the noted deed, which it returns. Tells the player.
    static Deed Settle();
    bool Repeats(const Deed& earlier) const;
};
