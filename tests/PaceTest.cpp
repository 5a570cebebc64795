#include "battle/Fight.h"
#include "battle/Stages.h"
#include "engine/Random.h"
#include "model/LoadConfig.h"
#include "tools/curve/Odds.h"
#include "tools/curve/PatientPlayer.h"
#include "tools/tables/Builder.h"
#include <gmock/gmock.h>

namespace {
constexpr double Minute = 60, Day = 86400;

// The sheets as they stand. Whoever changes a number sees here that he has changed the first days.
struct Pace : testing::Test {
    Pace() {
        builder.Build();
        LoadConfig::Init([this](std::string_view path) { return builder.Content(path); });
        Random::Seed(1);
    }
    ~Pace() override { LoadConfig::instance = std::make_shared<LoadConfig>(); }

    Builder builder{DATA_FOLDER};
};
}

TEST_F(Pace, TheFirstDaysOfAPatientPlayer) {
    std::map<std::string, double> firsts;
    {
        GrowingRole growing(builder.library.Read("balance/progress"));
        PatientPlayer player(growing);
        for (int day = 1; day <= 8; day++)
            player.PlayDay();
        firsts.insert(player.firsts.begin(), player.firsts.end());
        for (auto [level, when] : player.reached)
            firsts["level " + std::to_string(level)] = when;
    }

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
             Goal{"breakthrough 89", 4 * Day, 8 * Day},
         }) {
        ASSERT_TRUE(firsts.contains(what)) << what;
        EXPECT_THAT(firsts[what], testing::AllOf(testing::Ge(from), testing::Le(to))) << what;
    }
}

// A lost fight ends the chain of fights. The levels are those at which a role is weakest beside its map.
TEST_F(Pace, HangingUpLasts) {
    for (int level : {1, 5, 25, 32, 47, 72, 135, 255}) {
        GrowingRole growing(builder.library.Read("balance/progress"));
        growing.GrowTo(level);
        auto own = MapFor(growing.role->level, MapType::NormalLevel);
        auto below = level < 5 ? own : MapFor(own->level - 1, MapType::NormalLevel);
        EXPECT_GE(HangUp(*growing.role, *below, 50).LastsItsEnergy(), 0.95) << "level " << level;
        EXPECT_GE(HangUp(*growing.role, *own, 50).LastsHalfAnHour(), 0.95) << "level " << level;
    }
}

TEST_F(Pace, TheFirstFightsAreSeenBeforeTheVillageHeadSpeaks) {
    GrowingRole growing(builder.library.Read("balance/progress"));
    Player& role = *growing.role;
    Monsters waves = GetMonsters(*MapsInReach(role, MapType::Copy).front(), role);
    for (int wave = 0; wave < 3; wave++)
        role.AddExp(waves[wave]->Exp(), 0);
    EXPECT_EQ(role.level, 1);
}

// Food is for roles of level 20 and above. Who stays at the village gate gets there on what he starts with.
TEST_F(Pace, TheFirstEnergyLastsUntilTheFirstMeal) {
    constexpr float mealsFrom = 20;
    GrowingRole growing(builder.library.Read("balance/progress"));
    Player& role = *growing.role;
    const Map& gate = *MapsInReach(role, MapType::NormalLevel).front();
    for (float energy = role.Energy(); energy >= NormalEnergy; energy -= NormalEnergy)
        role.AddExp(GetMonsters(gate, role).front()->Exp(), 0);
    EXPECT_GE(role.level, mealsFrom);
}
