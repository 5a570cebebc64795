#pragma once
#include "battle/FightView.h"
#include "online_events/Assault.h"

// The window in which an attack on an event's boss is told, once the server has booked it.
class AssaultWindow : public FightView {
public:
    // Shows a fight, followed by the advice. The window is "NewLog" or "BossLog".
    static void PlayFight(std::string_view window, std::string_view land, const Foe& boss, FightLog fight,
                          const std::vector<std::string>& advice);

    void Hidden() override;
};
