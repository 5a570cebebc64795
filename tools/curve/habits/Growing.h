#pragma once
#include "tools/curve/Life.h"

// Hearts, skills, accessories, meridians and breakthroughs.
class Growing {
public:
    explicit Growing(Life& life) : life(life), role(life.role) {}

    // Puts a share of the experience he has won since into his hearts, and breaks through when he can.
    void Cultivate();
    // Makes use of the books and materials in the bag.
    void Tend();

private:
    void RaiseHearts();
    void BreakThrough();
    void ChooseSkills();
    void OpenMeridians();
    void AdvanceAccessories();

    Life& life;
    Player& role;
    double counted = 0; // of the diary's experience
    double owed = 0;    // to the hearts
};
