#pragma once
#include "progression/NobleRanks.h"
#include "shell/Panel.h"

// The outer city's page of the noble ranks, one currency at a time.
class Nobility : public Panel {
public:
    void Start() override;
    void Shown() override { OpenNow(nobility::Track::Gold); }
    void RoleChanged(bool details) override;

    void OpenNow(nobility::Track track);

private:
    void ListRanks(int reached);

    nobility::Track shown = nobility::Track::Gold;
};
