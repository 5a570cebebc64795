#pragma once
#include "battle/FightView.h"
#include "model/Monster.h"

// The fight view of the immortal realm: always at the same speed, and closed only when all is told.
class RealmLog : public FightView {
public:
    void Start() override;
    // Shows it in the place of the list that the fight was chosen from.
    static RealmLog& OpenFrom(Object& list);
    // Who climbs may leave while the next floors are told.
    Task Tell(FightLog fight, Monster opponent, bool mayLeave = false);

private:
    Monster monster; // the last one, for who wants to know its numbers
};
