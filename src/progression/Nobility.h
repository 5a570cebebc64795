#pragma once
#include "progression/NobleRanks.h"
#include "shell/LivePanel.h"

// The outer city's page of the noble ranks, one currency at a time.
class Nobility : public LivePanel {
public:
    void Start() override;
    void Shown() override { OpenNow(nobility::Track::Gold); }

    void OpenNow(nobility::Track track);

private:
    void Fill() override { OpenNow(shown); }
    void ListRanks(int reached);

    nobility::Track shown = nobility::Track::Gold;
};
