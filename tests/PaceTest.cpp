#include "battle/Fight.h"
#include "battle/Stages.h"
#include "engine/Random.h"
#include "model/LoadConfig.h"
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
        for (int day = 1; day <= 3; day++)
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
         }) {
        ASSERT_TRUE(firsts.contains(what)) << what;
        EXPECT_THAT(firsts[what], testing::AllOf(testing::Ge(from), testing::Le(to))) << what;
    }
}

// A lost fight ends the chain of fights. Who has only just begun has no easier place to go to.
TEST_F(Pace, ABeginnerHardlyEverLoses) {
    GrowingRole growing(builder.library.Read("balance/progress"));
    Random::Source dice(1);
    for (int level = 1; level < 10; level++) {
        growing.GrowTo(level);
        constexpr int fights = 20000;
        int lost = 0;
        const Map* map = nullptr;
        for (const auto& place : MapsInReach(*growing.role, MapType::NormalLevel))
            if (place->level <= static_cast<float>(level))
                map = place.get();
        for (int i = 0; i < fights; i++) {
            auto monster = GetMonsters(*map, *growing.role, dice).front();
            StrengthenByChance(*monster, growing.role->level, dice);
            lost += !ComputeFight(*growing.role, *monster, UsualRounds, dice).thiswin;
        }
        EXPECT_LE(lost, fights / 1000) << "level " << level;
    }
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
