#include "activities/TimeAway.h"
#include "engine/DateTime.h"
#include "model/Player.h"
#include <algorithm>

namespace {
// How much of its next level a day brings to a role below that level.
struct Rate {
    float below, levelsADay;
};
constexpr Rate Rates[] = {{1, 1},      {60, 10},    {90, 5},     {120, 3},    {150, 1.2F},
                          {180, 0.9F}, {210, 0.6F}, {240, 0.3F}, {255, 0.1F}, {1e9F, 0.3F}};
}

TimeAway EarnedAway(const Player& role, double seconds) {
    constexpr float minute = DateTime::Minute, minutesADay = DateTime::Day / DateTime::Minute;
    float paid = static_cast<float>(std::min<double>(seconds, DateTime::Day));
    const Rate& rate = *std::ranges::find_if(Rates, [&](const Rate& r) { return role.level < r.below; });
    return {rate.levelsADay * (paid / minute) * (role.maxExp / minutesADay), paid * role.Excessenergy()};
}
