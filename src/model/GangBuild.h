#pragma once
#include "engine/Record.h"

// The levels of a guild's buildings.
class GangBuild {
    RECORD(GangBuild)

    // Nothing reads these, but the shared record contains them.
    FIELD(int, goldAttack);
    FIELD(int, goldDefence);
    FIELD(int, goldReduce);
    FIELD(int, woodAttack);
    FIELD(int, woodDefence);
    FIELD(int, woodReduce);
    FIELD(int, waterAttack);
    FIELD(int, waterDefence);
    FIELD(int, waterReduce);
    FIELD(int, fireAttack);
    FIELD(int, fireDefence);
    FIELD(int, fireReduce);
    FIELD(int, earthAttack);
    FIELD(int, earthDefence);
    FIELD(int, earthReduce);

    // A new building also needs its line in GangBuild.cpp, guild/Buildings.cpp, game_server/RecordShapes.cpp and, below
    // resources, in Server/shared_records.json and scenes/guild/buildings.xml. One that changes the role's values needs
    // a 0 in Player::ApplyGuild, too, for roles without a guild.
    FIELD(int, Level, 1); // caps the other levels
    FIELD(int, Gold, 1);  // treasury
    FIELD(int, Shop, 1);
    FIELD(int, Attack, 1);
    FIELD(int, Defence, 1);
    FIELD(int, HP, 1);
    FIELD(int, Money, 1); // gold income
    FIELD(int, Hitrate, 1);
    FIELD(int, Dodge, 1);
    FIELD(int, Crit, 1);
    FIELD(int, EXP, 1);        // experience income
    FIELD(int, Reduce, 1);     // damage reduction
    FIELD(int, CritValue, 1);  // critical damage
    FIELD(int, FinalValue, 1); // final damage
    FIELD(int, NoDie, 1);      // undying skill
    FIELD(int, GreenFire, 1);  // revival flame skill
    FIELD(int, BattleCry, 1);

    // The levels that count: a copy with all of them within the limits, since any player's game may have written them.
    GangBuild Bounded() const;
};
