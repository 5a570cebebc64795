#include "engine/Random.h"
#include "model/LoadConfig.h"
#include "tools/curve/PatientPlayer.h"
#include "tools/tables/Builder.h"
#include <gmock/gmock.h>

namespace {
constexpr double Minute = 60, Day = 86400;
}

// Whoever changes a number sees here that he has changed the first days.
TEST(Pace, TheFirstDaysOfAPatientPlayer) {
    Builder builder(DATA_FOLDER);
    builder.Build();
    LoadConfig::Init([&](std::string_view path) { return builder.Content(path); });
    Random::Seed(1);
    std::map<std::string, double> firsts;
    {
        GrowingRole growing(builder.library.Read("balance/progress"));
        PatientPlayer player(growing);
        for (int day = 1; day <= 3; day++)
            player.PlayDay();
        firsts.insert(player.firsts.begin(), player.firsts.end());
        for (auto [level, when] : player.reached)
            firsts["level " + std::to_string(level)] = when;
    }
    LoadConfig::instance = std::make_shared<LoadConfig>();

    struct Goal {
        const char* what;
        double from, to;
    };
    for (auto [what, from, to] : {
             Goal{"win", 0, 15},
             Goal{"level 2", 0, Minute},
             Goal{"level 10", 0, 10 * Minute},
             Goal{"copy", 0, 30 * Minute},
             Goal{"level 50", 60 * Minute, 2 * Day},
             Goal{"level 59", Day, 3 * Day},
             Goal{"breakthrough 59", Day, 3 * Day},
         }) {
        ASSERT_TRUE(firsts.contains(what)) << what;
        EXPECT_THAT(firsts[what], testing::AllOf(testing::Ge(from), testing::Le(to))) << what;
    }
}
