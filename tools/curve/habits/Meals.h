#pragma once
#include "tools/curve/Simulation.h"

// How the patient player eats: the smallest food first and only what there is room for. He keeps what the village head
// has told him to keep, and spreads the rest over his sittings.
class Meals {
public:
    explicit Meals(Simulation& simulation) : simulation(simulation), role(simulation.role) {}

    void SitDown();

    // Eats until he has at least that much energy. Returns false when he still has less.
    bool EatFor(float energy);
    // Eats what is left of this sitting's share.
    void Fill();

private:
    bool EatOne();
    double Larder() const; // the energy of the food that he may eat

    Simulation& simulation;
    Player& role;
    double eaten = 0; // energy, in this sitting
};
