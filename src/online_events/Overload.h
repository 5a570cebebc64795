#pragma once
#include "online_events/EventPanel.h"
#include "online_events/EventRecord.h"
#include "online_events/Twilight.h"

// The twilight boss's page in the activity hub.
class Overload : public EventPanel {
public:
    void Start() override;

private:
    Task Fetch() override;
    Task Refresh();
    void Fill() override;
    void JoinFight();
    Task WaitOV();
    Task GetReward();

    EventRecord<twilight::WorldBoss> wb{{.name = "OVERLOAD2", .area = 0, .failure = "BBB", .shortestPacked = 500}};
    bool pressed = false;  // the attack button was pressed in this start of the game
    bool netError = false; // there was a fight; the reward can be had after the next start
};
