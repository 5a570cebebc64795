#pragma once
#include "tools/curve/Life.h"

// He eats the smallest food first and only what there is room for, keeps what the village head has told him to keep,
// and spreads the rest over his sittings.
class Meals {
public:
    explicit Meals(Life& life) : life(life), role(life.role) {}

    void SitDown();

    // Eats for it, if need be. False when he has less energy afterwards.
    bool EatFor(float energy);
    // Eats what this sitting's share has left.
    void Fill();

private:
    bool EatOne();
    double Larder() const; // the energy of the food that he may eat

    Life& life;
    Player& role;
    double eaten = 0; // energy, in this sitting
};
