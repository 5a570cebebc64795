#pragma once
#include "tools/curve/habits/Companion.h"
#include "tools/curve/habits/Events.h"
#include "tools/curve/habits/Fighting.h"
#include "tools/curve/habits/Growing.h"
#include "tools/curve/habits/Guild.h"

// A simulated player who plays by the game's own rules, as somebody with patience does: he sits down four times a day,
// two hours in all, pays no money, and has a habit for each part of the game.
class PatientPlayer {
public:
    explicit PatientPlayer(Simulation& simulation) : simulation(simulation) {}

    void PlayDay();
    // Leaves his game, as it is now, in a new home folder; see Home.h.
    void SaveTo(const std::filesystem::path& home);

private:
    void StayAway(double seconds);
    void Sit(double seconds);
    void Tend();

    Simulation& simulation;
    Meals meals{simulation};
    Fighting fighting{simulation, meals};
    Growing growing{simulation};
    Companion companion{simulation};
    Guild guild{simulation};
    Events events{simulation};
    float tendedAt = 0; // his level when Tend was last called
};
