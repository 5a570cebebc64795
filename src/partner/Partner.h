#pragma once
#include "model/Player.h"
#include "partner/Knapsack2.h"
#include "partner/PartnerTables.h"
#include "persistence/PackedList.h"
#include <cmath>

namespace partner {

// A role's partner with all that its rules need. The rules are free functions in this folder that take it and need no
// scene. Those that carry out what the player asks for say why they refuse, and end with RefreshAndSave.
class Partner {
public:
    // The partner of the running game; null until the role has entered.
    static inline Partner* current = nullptr;

    // Makes the role's partner if it has none yet, and unpacks its bag.
    Partner(Player& role, PartnerTables tables, PartnerWorld& world);
    Partner(const Partner&) = delete;
    Partner& operator=(const Partner&) = delete;

    Player& role;
    PlayerCopy& pc = role.pc;
    const PartnerTables tables;
    PartnerWorld& world;
    Knapsack2 bag{pc, world};

    bool speedIn = false;   // a speed item is in effect
    bool uploadDue = false; // the next RefreshAndSave also writes the cloud copy

    // Recalculates the partner's values and updates the screen.
    void Refresh();
    // Recalculates the values, updates the screen and saves the game. Called when a change is complete.
    void RefreshAndSave();
    // Refreshes, and saves unless a speed item is in effect: fights then follow each other too closely.
    void FinishFight() { speedIn ? Refresh() : RefreshAndSave(); }
    // Writes the bag into the role. Every save of the game must do this first.
    void PackBag();

    // Tells the player the reason for a refusal, and returns whether there is one:
    // `if (p.Refuses(StarRefusal(p, piece))) return;`
    bool Refuses(const std::string& reason) const;

    // Gives the partner the role's present name, unless the player has given it one of its own.
    void FollowRoleName();
    void Rename(const std::string& name);
    // Records the present time as the partner's birth, unless it has one or is below level 6.
    void StampBirth();

private:
    void Init();
    void MendLists();
    void RepairGainLog();
    void MarkEarlyPlayer();

    PackedList<Equipment2> pieces;
    PackedList<Item2> stacks;
};

}
