#pragma once
#include "tools/curve/habits/Companion.h"
#include "tools/curve/habits/Events.h"
#include "tools/curve/habits/Fighting.h"
#include "tools/curve/habits/Growing.h"
#include "tools/curve/habits/Guild.h"

// Plays by the game's own rules, as somebody with patience does: he sits down four times a day, two hours in all, pays
// no money, and has a habit for each part of the game.
class PatientPlayer {
public:
    explicit PatientPlayer(Life& life) : life(life) {}

    void PlayDay();
    // What he has now, as a game on a device: see Home.h.
    void Leave(const std::filesystem::path& home);

private:
    void StayAway(double seconds);
    void Sit(double seconds);
    void Tend();

    Life& life;
    Meals meals{life};
    Fighting fighting{life, meals};
    Growing growing{life};
    Companion companion{life};
    Guild guild{life};
    Events events{life};
    float tendedAt = 0; // level
};
