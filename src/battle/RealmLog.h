#pragma once
#include "battle/FightView.h"
#include "model/Monster.h"

// The fight view of the immortal realm: always at the same speed, and usually closed only when all is told.
class RealmLog : public FightView {
public:
    void Start() override;
    // Opens the view in place of the list from which the fight was chosen.
    static RealmLog& OpenFrom(Object& list);
    // Replays a fight. `mayLeave` lets the player close the view meanwhile, as on the later floors of a climb.
    Task Tell(FightLog fight, Monster opponent, bool mayLeave = false);

private:
    Monster monster; // the last opponent, for players who ask for its values
};
