#pragma once
#include "challenges/SkyTower.h"
#include "engine/Component.h"

class FightView;

// The page 外域: the sky tower, and the door to the outer city. One climb or sweep runs at a time, and ends with the
// page.
class OutField : public Component {
public:
    void Start() override;
    void Shown() override;
    void Hidden() override;

private:
    enum class Doing { Nothing, Climbing, Sweeping };

    void Challenge();
    Task Climb();
    void SpeedUp();
    void Query(const tower::NewMonster& opponent);

    void AskToSweep();
    Task AFQ(); // the sweep
    // Ends the climb or sweep that runs, and saves the floors it has won.
    void Stop();

    void ShowFloor();
    FightView& View();

    Doing doing = Doing::Nothing;
    tower::NewMonster monster; // in the fight view
};
