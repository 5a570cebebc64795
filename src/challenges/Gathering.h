#pragma once
#include "engine/DateTime.h"
#include "model/Rewards.h"
#include <array>
#include <optional>

class Player;

// The role works at one place for some hours, whether the game runs or not. All places pay alike.
namespace gathering {

struct Place {
    const char *name, *work;
};
inline constexpr std::array Places{Place{"云罗山脉", "挖矿"}, Place{"玄灵峡谷", "采集"}, Place{"月牙湖", "钓鱼"}};

struct Job {
    DateTime start, end;
    bool IsOverAt(DateTime now) const { return now > end; }
};
// The oldest job at that place that hasn't been paid, or none.
std::optional<Job> JobAt(const Player& role, std::string_view place);
// Whether the role has a job that isn't over, at any place.
bool IsWorking(const Player& role, DateTime now);

// Starts a job. Returns false after telling the player why it can't.
bool CR2(Player& role, std::string_view place, double hours, DateTime now);
// Ends the job and pays the time worked: all of it when the job is over. Returns what went into the bag; none when the
// job stays, and the player knows why.
std::optional<Rewards> EndJob(Player& role, std::string_view place, DateTime now);

// Draws what that many seconds of work turn up, in the order of the first finds.
Rewards Draw(std::int64_t seconds);
// Pays finds with all that comes on top of them, and returns the whole haul; none when the bag can't take it.
std::optional<Rewards> CStone(Player& role, const Rewards& finds, std::int64_t seconds);

}
