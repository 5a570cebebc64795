#pragma once
#include "Tally.h"
#include "engine/Random.h"

class Object;

// Chooses what a random player presses. Chance alone hardly ever gets five pages deep, so now and then it heads for a
// control that was seldom used, by the presses that first brought it to the screen.
class Compass {
public:
    void See(const std::vector<Object*>& controls);
    Object* Choose(const std::vector<Object*>& controls, Random::Source& dice);

private:
    Object* TowardsGoal(const std::vector<Object*>& controls);
    std::size_t SeldomUsed(const std::vector<std::string>& paths, Random::Source& dice);

    Tally used;
    Tally ways;                                 // "control\topener", for the games that follow
    std::map<std::string, std::string> openers; // `ways` as a map: the control whose press first showed each
    std::string lastOpener, goal;
    int stepsLeft = 0; // until the next goal
};
