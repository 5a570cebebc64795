#pragma once
#include "battle/Sweeps.h"
#include "tools/curve/habits/Meals.h"

// He fights where it pays most for his energy, and sweeps what he can.
class Fighting {
public:
    Fighting(Life& life, Meals& meals) : life(life), role(life.role), meals(meals) {}

    // Secret realms, copies and bosses, as far as today's entries go. They pay best.
    void Rounds();

    // One fight or one sweep on a normal level. False when there is no energy left.
    bool Earn();

private:
    void GoThroughLists();
    bool Visit(Map& map);
    void BuyEntries(LogCopy& copy);
    void SweepEntries(const Map& map, LogCopy& stage);
    bool Clear(Map& map);

    void Choose();
    void Fight();
    bool Sweep();
    bool Beat(Monster& monster, const Map& map);

    void Earned(double exp) { life.diary.experience += exp * role.speExp; }

    Life& life;
    Player& role;
    Meals& meals;
    std::shared_ptr<Map> best; // of the normal levels
    float chosenAt = -1;       // level
};
