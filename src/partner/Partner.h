#pragma once
#include "model/Player.h"
#include "partner/Knapsack2.h"
#include "partner/PartnerTables.h"
#include "persistence/PackedList.h"
#include <cmath>
#include <utility>

namespace partner {

// A role's partner with all that its rules need. They are free functions in this folder that take it and need no scene;
// those that the player sets off say why they refuse, and end with Settle.
class Partner {
public:
    // The running game's, from the moment that the role has entered.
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

    bool speedIn = false;   // a speed item runs
    bool uploadDue = false; // the next Settle also writes the cloud copy

    // Works the values out anew and shows them.
    void Refresh();
    // The same after a change that is complete, and saves the game.
    void Settle();
    // Fights under a speed item follow too closely to save each.
    void SettleFight() { speedIn ? Refresh() : Settle(); }
    // Writes the bag into the role, as every save of the game must.
    void PackBag();

    // Tells the player the reason, if there is one: `if (p.Refuses(StarRefusal(p, piece))) return;`
    bool Refuses(const std::string& reason) const;

    // It goes by the role's name until it is given one of its own.
    void FollowRoleName();
    void Rename(const std::string& name);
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
