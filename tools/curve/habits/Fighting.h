#pragma once
#include "battle/Sweeps.h"
#include "tools/curve/habits/Meals.h"

// How the patient player fights: where it pays most for his energy. He sweeps what he can.
class Fighting {
public:
    Fighting(Simulation& simulation, Meals& meals) : simulation(simulation), role(simulation.role), meals(meals) {}

    // Spends today's entries on secret realms, copies and bosses, which pay best.
    void SpendDailyEntries();

    // Makes one fight or one sweep on a normal level. Returns false when there is no energy left.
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

    void NoteExperience(double exp) { simulation.diary.experience += exp * role.speExp; }

    Simulation& simulation;
    Player& role;
    Meals& meals;
    std::shared_ptr<Map> best; // the normal level that pays most
    float chosenAt = -1;       // his level when `best` was chosen
};
