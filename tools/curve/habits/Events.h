#pragma once
#include "online_events/Twilight.h"
#include "tools/curve/Simulation.h"

// How the patient player fights the bosses that all players share. On his own server nobody else comes, so he is first.
class Events {
public:
    explicit Events(Simulation& simulation);

    void Visit();

private:
    void MeetTwilight(const Entrant& me);
    void MeetCityBoss(const Entrant& me);

    Simulation& simulation;
    twilight::WorldBoss dusk;
    DateTime cityDay; // of his last attack on the city's boss
};
