#pragma once
#include "guild/BossRounds.h"

// A change to the guild that costs or pays something, noted in the role until the server answers; see
// "server/Unanswered.h". A game sends such changes one by one, and checks for the last before it sends the next, so one
// note is enough.
class Deed {
    RECORD(Deed)
    enum Kind { Donated, Fought, Claimed, Upgraded, HandedOver };

    FIELD(Kind, kind);
    FIELD(std::string, subject); // the win that was claimed, the building's button, the heir's id
    FIELD(int, number);          // the donation's units, the claimer's place
    FIELD(RoleTallies, tallies);
    FIELD(int, mark); // the value of MarkIn once the guild has the deed
    FIELD(std::int64_t, sent);

    // Notes the deed; called before the changed guild is sent.
    void Note(const Gang& changed);
    static void Forget();
    // Whether a guild that has just come from the server has the noted deed. One that never arrived is forgotten.
    static bool HasArrived(const Gang& fresh);
    // Makes the role pay or be paid for the noted deed, and tells the player. Returns the deed.
    static Deed Settle();
    bool Repeats(const Deed& earlier) const;
};
