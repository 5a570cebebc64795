/*
 * Plays the game by simulation against the real sheets and checks its pace: when things open, how
 * hard fights are, and whether energy and food last. A PatientPlayer lives whole days and leaves a
 * Diary, which Judge and the single conditions turn into verdicts with faults. Other tests set up
 * a role by hand and run one chore or fight on it. The last fixture follows the village head's
 * advice step by step. All of them share the seed and the sheets of Pace, so a changed number in
 * the sheets may fail a test without any change of code.
 */
#include "activities/TimeAway.h"
#include "battle/Drops.h"
#include "battle/Fight.h"
#include "battle/Stages.h"
#include "engine/Random.h"
#include "equipment/Crafting.h"
#include "model/Gates.h"
#include "model/LoadConfig.h"
#include "tools/curve/LateConditions.h"
#include "tools/curve/MadeRoles.h"
#include "tools/curve/Odds.h"
#include "tools/curve/PatientPlayer.h"
#include "tools/curve/habits/Chores.h"
#include <gmock/gmock.h>

namespace {

// These tests use the sheets as they are now, and so show whether the first days still hold after a changed number. For
// the later days run `curve play data 90`.
struct Pace : testing::Test {
    // The same seed for each test makes its random draws repeatable. It is set after the sheets
    // have been loaded, since members are built before this body runs.
    Pace() { Random::Seed(1); }

    Sheets sheets{DATA_FOLDER};
};

// Something that never opened gets an infinite time, so it fails the upper bound of its goal and
// needs no check of its own.
double Opened(const Diary& diary, const std::string& name) {
    auto opening = std::ranges::find(diary.openings, name, &Diary::Opening::name);
    return opening == diary.openings.end() ? INFINITY : opening->time;
}

// Puts the role well above each bar: twice the power, one floor more, and fifteen sign-ins, from
// the 10th to the 24th. Starting at 10 keeps the day at two digits.
void AdmitToTheCity(Simulation& simulation) {
    simulation.gang.emplace();
    simulation.role.ce = 2 * gates::CityPower;
    simulation.role.SetSky3(gates::CityFloor + 1);
    for (int day = 10; day < 25; day++)
        simulation.role.log->signlist.push_back("2023-12-" + std::to_string(day));
}

}

TEST_F(Pace, TheFirstFortnightOfAPatientPlayer) {
    Simulation simulation(sheets);
    PatientPlayer player(simulation);
    for (int day = 1; day <= 14; day++)
        player.PlayDay();
    const Diary& diary = simulation.diary;

    struct Goal {
        const char* what;
        double time, from, to;
    };
    // Each goal has a lower bound too, so a change that makes the game too quick fails as well as
    // one that makes it too slow. Level 59, for example, must come between half a day and three
    // days. A level without an entry makes at() throw, which also fails the test.
    for (auto [what, time, from, to] : {
             Goal{"a win", Opened(diary, "历练"), 0, 15},
             Goal{"the tomb", Opened(diary, "墓穴"), 0, Minute},
             Goal{"level 2", diary.levels.at(2).time, 0, Minute},
             Goal{"level 10", diary.levels.at(10).time, 0, 10 * Minute},
             Goal{"the graveyard", Opened(diary, "英雄墓园"), 0, 30 * Minute},
             Goal{"level 50", diary.levels.at(50).time, 5 * Minute, Day},
             Goal{"level 59", diary.levels.at(59).time, 12 * Hour, 3 * Day},
             Goal{"the first breakthrough", Opened(diary, "突破筑基"), 12 * Hour, 3 * Day},
             Goal{"the first secret realm", Opened(diary, "回声谷"), Day, 3 * Day},
             Goal{"the partner", Opened(diary, "伙伴"), Day, 4 * Day},
             Goal{"the second breakthrough", Opened(diary, "突破结丹"), 4 * Day, 8 * Day},
             Goal{"a god piece", Opened(diary, "星光神装"), 6 * Day, 11 * Day},
             Goal{"the third breakthrough", Opened(diary, "突破元婴"), 10 * Day, 14 * Day},
         })
        EXPECT_THAT(time, testing::AllOf(testing::Ge(from), testing::Le(to))) << what;

    for (const Verdict& verdict : Judge(diary, sheets))
        EXPECT_THAT(verdict.faults, testing::IsEmpty()) << verdict.condition;
    EXPECT_THAT(diary.days.back().partnerShare, testing::AllOf(testing::Gt(0.05), testing::Lt(0.5)));
}

TEST_F(Pace, SomeFirstClearsNeedTheUpgradesOfTheirDay) {
    Simulation simulation(sheets);
    PatientPlayer player(simulation);
    // One player goes through all four cases, so the levels must not fall from one to the next;
    // otherwise a map would be tried by a role that has already outgrown it.
    for (auto [level, type] :
         {std::pair{60.F, MapType::Copy}, {70.F, MapType::BOSS}, {120.F, MapType::BOSS}, {120.F, MapType::Copy}}) {
        while (simulation.role.level < level)
            player.PlayDay();
        const Map& map = *MapFor(level, type);
        double upgraded = ClearChance(simulation.role, map);
        EXPECT_GT(upgraded, 0.7) << map.nickName;
        // The upgrades must matter and not just help: if the upgraded role wins with a chance of
        // 0.8, the bare one must stay below 0.55.
        EXPECT_LT(ClearChance(*WithoutUpgrades(simulation.role), map), upgraded - 0.25) << map.nickName;
    }
}

TEST_F(Pace, TheImmortalCopiesWaitForHisLevelAndPayHimAsTheirPageDoes) {
    Simulation simulation(sheets);
    Player& role = simulation.role;
    for (int level : {gates::ImmortalCopies - 1, gates::ImmortalCopies}) {
        // Makes the role anew for both passes and then overrides its level and power. Power is
        // exactly at its bar each time, so the level alone decides whether copies are cleared: one
        // level short gives none.
        MakeOrdinary(simulation, 600);
        role.level = static_cast<float>(level);
        role.ce2 = gates::ImmortalCopyPower;
        chores::Ascend(simulation);
        EXPECT_EQ(role.mo->copy2.empty(), level < gates::ImmortalCopies);
    }
    EXPECT_EQ(simulation.bag.Count("神器の碎片"), 500 * role.mo->copy2.size());
}

TEST_F(Pace, ADullDiaryFailsEveryCondition) {
    Simulation simulation(sheets);
    Diary& diary = simulation.diary;
    diary.NoteOpening("历练");
    // A door reached after one day and passed a day and a half later, with nothing noted as
    // lacking.
    diary.doors[59] = {.reached = Day, .passed = 2.5 * Day, .lacked = {}};
    diary.sittings.push_back({.level = 59, .played = 9, .away = 10});
    // Level 100 gets the same entry as level 1, as if the role had jumped there.
    diary.levels[100] = diary.levels.at(1);
    simulation.role.SetGold(101);
    for (int day = 1; day <= 45; day++) {
        // Both notes must come before TurnPage, which closes the day. Gold is wanted for a goal of
        // 1 while 101 lie in the purse, and ingots for a price far out of reach, so one purse has
        // no use and the other is short on all 45 days.
        diary.NoteSavingGoal(Purse::Gold, 1);
        diary.NoteWantedPrice(Purse::Ingots, 1e9);
        diary.TurnPage();
    }
    for (const Verdict& verdict : Judge(diary, sheets))
        EXPECT_FALSE(verdict.Holds()) << verdict.condition;
    EXPECT_THAT(PursesHaveTheirUse(diary).faults, testing::IsSupersetOf({testing::HasSubstr("金币: at most 101"),
                                                                         testing::HasSubstr("short for 45 days")}));
}

// Judges made-up diaries. The year itself takes a minute: `curve late data`.
TEST_F(Pace, TheLateVerdictsTellAnEvenYearFromOneWithAWall) {
    Simulation simulation(sheets);
    Diary& diary = simulation.diary;
    constexpr int way = 30, doors = 10; // days from one door to the next; doors from level 255 on
    for (int day = 0; day < way * doors; day++) {
        simulation.now = day * Day;
        // A new name appears every ten days: days 20 to 29 all note "2".
        diary.NoteOpening(std::to_string(day / 10));
        diary.NoteOpening("鸿蒙初地");
        if (day > 0)
            for (const char* feature : {"仙界副本", "世界BOSS上榜", "帮派最大捐献"})
                diary.NoteOpening(feature);
        // The share of immortal stages grows evenly, from 0 on the first day to 299/300 on the
        // last; day 150 has 0.5.
        diary.days.push_back(
            {.level = day > 0 ? 460. : 400., .immortalStages = 1. * day / (way * doors), .accounts = {}});
    }
    for (int door = 0; door < doors; door++) {
        double passed = (door * way + 1) * Day;
        // The doors stand at level 255, then at 299, 349 and so on up to 699. Each is passed an
        // hour after it is reached, and thirty days after the one before.
        diary.doors[door == 0 ? 255 : 249 + 50 * door] = {.reached = passed - Hour, .passed = passed, .lacked = {}};
    }
    const auto late = {DoorsComeEvenly, NoLongWall, ImmortalRealmKeepsPace, LateFeaturesAreReached, NumbersStayInRange};
    for (auto judge : late)
        EXPECT_THAT(judge(diary).faults, testing::IsEmpty());

    // From here the even year is spoiled. The door at 649 falls on day 261 instead of 241, which
    // leaves a gap of 50 days before it and 10 after it.
    diary.doors[649].passed += 20 * Day;
    // All stages are done on day 31, when the even pace would be about a tenth.
    diary.days[way + 1].immortalStages = 1;
    diary.days[0].level = 500;
    simulation.bag.AddItem(GetItem("玄星石", ByName).get(), true, 1, 0);
    simulation.bag.FindItem("玄星石")->SetCount(Knapsack::LargestStack);
    // The full stack is put in the bag first, so that the page turned here can record it.
    diary.TurnPage();
    for (auto judge : late)
        EXPECT_FALSE(judge(diary).Holds()) << judge(diary).condition;
}

TEST_F(Pace, HeOpensThePacksThatTheDragonHandsOverLocked) {
    Simulation simulation(sheets);
    simulation.role.level = 320;
    AdmitToTheCity(simulation);
    simulation.bag.AddItem(GetItem("龙珠盲盒", ByName).get(), true, 7, 0);
    // Wish must come first, because it brings the packs that Unpack opens.
    chores::Wish(simulation);
    chores::Unpack(simulation);
    EXPECT_EQ(simulation.bag.Count("秘境刷新卡"), 15);
}

// The late doors ask for millions of bosses, which only sweeps bring.
TEST_F(Pace, AnImmortalSavesHisCardsForTheSweeps) {
    Simulation simulation(sheets);
    Player& role = simulation.role;
    role.rb = Rebirth::Nine;
    role.level = 300;
    simulation.bag.AddItem(GetItem("副本重置卡", ByName).get(), true, 299, 0);
    PatientPlayer player(simulation);
    player.PlayDay();
    // A day's play may not eat into the cards: none of the 299 may be gone at its end.
    EXPECT_GE(simulation.bag.Count("副本重置卡"), 299);

    // Taken after the day's play, so that the difference below counts the sweeps alone.
    double bosses = role.Killbosscount();
    simulation.bag.AddItem(GetItem("神壕礼包", ByName).get(), true, 1, 0);
    role.SetyB(14'000'000);
    chores::SweepCards(simulation);
    EXPECT_EQ(role.Killbosscount() - bosses, 270'000);
}

// A lost fight ends the chain of fights. These are the levels at which a role is weakest compared with its map.
TEST_F(Pace, ARoleLeftAloneFightsOnForHalfAnHour) {
    for (int level : {1, 5, 25, 32, 47, 72, 135, 255}) {
        Simulation simulation(sheets);
        MakeOrdinary(simulation, level);
        auto own = MapFor(simulation.role.level, MapType::NormalLevel);
        // The first map has none below it, so level 1 is tried on its own map twice. Elsewhere,
        // one level less than the map's own leads to the map before it.
        auto below = level < 5 ? own : MapFor(own->level - 1, MapType::NormalLevel);
        EXPECT_GE(SimulateIdleFights(simulation.role, *below, 50).ChanceToLastItsEnergy(), 0.95) << "level " << level;
        EXPECT_GE(SimulateIdleFights(simulation.role, *own, 50).ChanceToLastHalfAnHour(), 0.95) << "level " << level;
    }
}

TEST_F(Pace, TheFirstFightsAreSeenBeforeTheVillageHeadSpeaks) {
    Simulation simulation(sheets);
    Player& role = simulation.role;
    Monsters waves = GetMonsters(*MapsInReach(role, MapType::Copy).front(), role);
    // The experience is added without any fight, so the test doesn't depend on luck: even three
    // won waves must leave him at level 1.
    for (int wave = 0; wave < 3; wave++)
        role.AddExp(waves[wave]->Exp(), 0);
    EXPECT_EQ(role.level, 1);
}

// Only roles from level 20 on can eat. A player who stays at the village gate gets there on his first energy.
TEST_F(Pace, TheFirstEnergyLastsUntilTheFirstMeal) {
    constexpr float mealsFrom = 20;
    Simulation simulation(sheets);
    Player& role = simulation.role;
    const Map& gate = *MapsInReach(role, MapType::NormalLevel).front();
    // Counts the fights that his starting energy pays for on a copy of it. The monsters are asked
    // for anew each time, since the role's level rises on the way.
    for (float energy = role.Energy(); energy >= NormalEnergy; energy -= NormalEnergy)
        role.AddExp(GetMonsters(gate, role).front()->Exp(), 0);
    EXPECT_GE(role.level, mealsFrom);
}

namespace {

// A player who does as the village head says, and nothing else.
struct VillageHead : Pace {
    // The attributes are worked out after the visit, so that whatever it gives already counts in
    // the first fight.
    VillageHead() {
        companion.Visit(0);
        role.CalculateBaseAttribute();
    }

    // The name must be that of a loaded map: the result of the search is dereferenced without a
    // check.
    std::shared_ptr<Map> Place(std::string_view name) {
        return *std::ranges::find(LoadConfig::instance->map, name, [](const auto& map) { return map->nickName; });
    }

    bool Beat(const Monster& monster, const Map& map) {
        // The fight wears down a copy. The caller's monster stays whole, both for the reward and
        // for another fight. A lost fight pays nothing.
        Monster opponent = monster;
        if (!ComputeFight(role, opponent, UsualRounds).thiswin)
            return false;
        role.AddExp(monster.Exp(), 0);
        GetReward(role, monster, map);
        return true;
    }

    bool Clear(std::string_view copy) {
        auto map = Place(copy);
        role.AddEnergy(CostOf(*map).energy, 0); // twenty minutes' rest
        // Stops at the first wave that beats him, but keeps the experience and finds of the waves
        // before it. That is why a copy he fails to clear can still raise his level.
        return PayEntry(role, *map) &&
               std::ranges::all_of(GetMonsters(*map, role), [&](const auto& wave) { return Beat(*wave, *map); });
    }

    // Fights on the map for his level, wearing what he finds.
    void FightUpTo(float level) {
        // He eats only when the energy for one fight is lacking, and gives up when no food is left
        // either. A lost fight costs energy as well.
        while (role.level < level && (role.Energy() >= NormalEnergy || Eat())) {
            auto map = MapFor(role.level, MapType::NormalLevel);
            role.AddEnergy(-NormalEnergy, 0);
            Beat(*GetMonsters(*map, role).front(), *map);
            Dress();
        }
    }

    bool Eat() {
        // Tries the foods in this order and stops at the first one that can be used, so a call
        // eats one meal at most.
        return std::ranges::any_of(std::array{"面包", "汉堡", "炒面", "煎饼", "烧鸡"},
                                   [&](const char* food) { return simulation.Use(food); });
    }

    void Dress() {
        // Goes through a copy of the list, because wearing and recycling change the bag during the
        // loop.
        for (auto found = simulation.bag.equipmentList; const auto& piece : found)
            if (auto worn = role.equipmentlist[piece->WornAt()];
                (worn && worn->ce >= piece->ce) || !simulation.bag.Wear(piece))
                Equipment::Recovery(piece, false, false);
    }

    // Must stay above the two members below, which are built from it in this order.
    Simulation simulation{sheets};
    Player& role = simulation.role;
    Companion companion{simulation}; // who strengthens him before he can be visited
};

}

TEST_F(VillageHead, TheTombsMasterHurtsButNeverKills) {
    Monsters waves = GetMonsters(*Place("墓穴"), role);
    Monster master = *waves.back();
    waves.pop_back();
    for (const auto& wave : waves)
        ASSERT_TRUE(Beat(*wave, *Place("墓穴")));
    constexpr int fights = 500;
    double left = 0;
    for (int fight = 0; fight < fights; fight++) {
        Monster opponent = master;
        // ComputeFight gives no rewards, so the role stays the same through all 500 fights. A
        // single loss ends the test.
        ASSERT_TRUE(ComputeFight(role, opponent, UsualRounds).thiswin);
        // Adds up the average: if 0.7 is left after each fight, each adds 0.0014 and the sum is
        // 0.7.
        left += role.hp / role.maxHp2 / fights;
    }
    EXPECT_LT(left, 0.8);
}

TEST_F(VillageHead, HisWayLeadsFromTheTombToFifty) {
    ASSERT_TRUE(Clear("墓穴"));
    EXPECT_EQ(role.level, 12);
    EXPECT_TRUE(simulation.bag.FindEquipment("村里最好的衣服") && simulation.bag.FindEquipment("村里最好的项链"));
    Dress();
    EXPECT_FALSE(Clear("英雄墓园")) << "he sends him there twice more";
    EXPECT_GE(role.level, 15) << "though he falls, the way was worth it";
    FightUpTo(23);
    // The result of this second attempt isn't checked; just the third has to succeed.
    Clear("英雄墓园");
    FightUpTo(28);
    EXPECT_TRUE(Clear("英雄墓园"));
    ASSERT_EQ(role.level, 30);

    // He lives on plain food and the energy of the first night.
    constexpr double night = 8 * Hour;
    auto village = Place("东海渔村");
    EXPECT_LE(3000 * GetMonsters(*village, role).front()->Exp(), 100 * role.maxExp) << "his largest sweep overflows";
    for (bool rested = false; role.level < 50;) {
        Monsters waves = GetMonsters(*village, role);
        // With a full bar he fights once instead of sweeping, as long as he has the energy for it.
        if (role.Exp() >= role.maxExp && role.Energy() >= NormalEnergy) {
            role.AddEnergy(-NormalEnergy, 0);
            ASSERT_TRUE(Beat(*waves.front(), *village));
        } else if (auto offer = OfferSweep(role, *village)) {
            // Stays one below the most that is offered, and never takes more than 1000 at a time.
            int count = std::min(offer->most - 1, 1000);
            ASSERT_TRUE(PaySweep(role, *village, waves, offer->energy, count));
            HandOutWaves(role, *village, waves, count);
            Dress();
        } else if (!Eat()) {
            // The exchange returns the old value, so the first call passes and the second fails:
            // he may rest one night in all, and after that he must live on what he finds.
            ASSERT_FALSE(std::exchange(rested, true)) << "he is stuck at level " << role.level;
            TimeAway away = EarnedAway(role, night);
            role.AddEnergy(away.energy, 0);
            role.AddExp(away.exp, 0);
        }
    }

    for (int slot = 0; slot < MainSlots; slot++)
        EXPECT_TRUE(Craft({.slot = slot, .level = 40, .cloth = 1}));
    Dress();
    EXPECT_TRUE(Clear("荒冢"));
}
