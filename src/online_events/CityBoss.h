#pragma once
#include "online_events/CityWorldBoss.h"
#include "online_events/EventPanel.h"
#include "online_events/EventRecord.h"

// The house of the world boss in the outer city.
class CityBoss : public EventPanel {
public:
    void Start() override;

private:
    Task Fetch() override;
    void PayUnanswered();
    void Fill() override;
    void StartFight();
    Task Refresh();
    Task WaitOV();
    static void OpenBlackMarket();

    EventRecord<city_boss::CityWolrdBoss> cwb{{.name = "27084361Y5Vale8", .area = 1, .shortestPacked = 100}};
    bool pressed = false; // the attack button was pressed in this start of the game
};
