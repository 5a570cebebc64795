#pragma once
#include "tools/curve/Simulation.h"

// How the patient player raises his hearts, skills, accessories and meridians, and breaks through.
class Growing {
public:
    explicit Growing(Simulation& simulation) : simulation(simulation), role(simulation.role) {}

    // Puts a share of the experience that he has won since the last call into his hearts, and breaks through when he
    // can.
    void Cultivate();
    // Makes use of the books and materials in the bag.
    void Tend();

private:
    void RaiseHearts();
    void BreakThrough();
    void ChooseSkills();
    void OpenMeridians();
    void AdvanceAccessories();

    Simulation& simulation;
    Player& role;
    double counted = 0; // the diary's experience at the last call
    double owed = 0;    // to the hearts
};
