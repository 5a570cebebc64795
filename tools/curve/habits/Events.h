#pragma once
#include "online_events/Twilight.h"
#include "tools/curve/Life.h"

// The bosses that all players share. On his own server nobody else comes, so he is first.
class Events {
public:
    explicit Events(Life& life);

    void Visit();

private:
    void MeetTwilight(const Entrant& me);
    void MeetCityBoss(const Entrant& me);

    Life& life;
    twilight::WorldBoss dusk;
    DateTime cityDay; // of his last attack there
};
