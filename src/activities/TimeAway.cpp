#include "activities/TimeAway.h"
#include "engine/DateTime.h"
#include "model/Player.h"
#include <algorithm>

namespace {
// In a day a role below the level `below` earns `levelsPerDay` times the experience for its next level.
struct Rate {
    float below, levelsPerDay;
};
constexpr Rate Rates[] = {{1, 1},      {60, 10},    {90, 5},     {120, 3},    {150, 1.2F},
                          {180, 0.9F}, {210, 0.6F}, {240, 0.3F}, {255, 0.1F}, {1e9F, 0.3F}};
}

TimeAway EarnedAway(const Player& role, double seconds) {
    constexpr float minute = DateTime::Minute, minutesPerDay = DateTime::Day / DateTime::Minute;
    float paid = static_cast<float>(std::min<double>(seconds, DateTime::Day));
    const Rate& rate = *std::ranges::find_if(Rates, [&](const Rate& r) { return role.level < r.below; });
    return {rate.levelsPerDay * (paid / minute) * (role.maxExp / minutesPerDay), paid * role.Excessenergy()};
}
