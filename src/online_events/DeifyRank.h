#pragma once
#include "online_events/Deification.h"
#include "online_events/EventPanel.h"
#include "online_events/EventRecord.h"

// The house of the deification ranking in the outer city.
class DeifyRank : public EventPanel {
public:
    // Uploads the role's entry, if it may have one. The daily sign-in calls it.
    static void ResetDay();

    void Start() override;

private:
    Task Fetch() override;
    void Fill() override;
    Task Upload();

    EventRecord<deification::DeifyBase> db{{.name = "DeifyRank", .area = 7, .android = true, .shortestPacked = 100}};
};
