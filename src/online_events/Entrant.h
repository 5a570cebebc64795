#pragma once
#include "engine/DateTime.h"
#include "model/Player.h"
#include "model/Tags.h"

// Who takes part in an online event, and when.
struct Entrant {
    Player& role;
    int id = 0, area = 0; // as the server knows him
    DateTime now;

    // The player of this game, at this moment.
    static Entrant Current();
    // How the partner's events note a day: "-2026-1-5-".
    std::string DayTag() const { return now.Format("-yyyy-M-d-"); }
};

// The numbers of today and of this week, by the server's clock.
int DayNumber();
int WeekNumber();

// What an event asks of a role. Its page lists all conditions, since some refuse without a message.
struct Condition {
    std::string text;
    bool met = false;
};
using Conditions = std::vector<Condition>;

bool AllMet(const Conditions& conditions);
Condition LevelAtLeast(const Entrant& me, int level);
Condition SignIns(const Entrant& me, int days);
// Whether the role was made at least that many days ago.
Condition PlayedFor(const Entrant& me, int days);
// Whether the power is credible: no honest role is stronger.
Condition CrediblePower(const Entrant& me);

inline constexpr auto InMaintenance = "活动正在维护中，请关注群内公告";
inline constexpr auto InMaintenanceBriefly = "正在维护中。。。"; // on the partner's screen
inline constexpr auto StartAgain = "请重进游戏尝试";
