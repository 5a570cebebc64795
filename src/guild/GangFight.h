#pragma once
#include "battle/FightView.h"
#include "guild/Bosses.h"

// A fight against the guild's boss. It is decided on the fresh guild, and shown only when the server has taken it.
class GangFight : public FightView {
public:
    void Start() override;
    void Hidden() override;

    static bool IsLocked(); // whether no fight is possible until the next start
    // Run it on the kept object.
    static Task Fight();

private:
    void ShowLog(BossFight fight);
    Task Tell(FightLog fight);
    void Return();
    static Task QueryMy(int roundsBefore, int powerBefore);

    bool netError = false; // the one fight for each start of the game was made
    int cCyc = 0, nnn = 0; // the role's rounds against this boss, and its 威力值, before the fight
};
