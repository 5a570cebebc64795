/*
 * Checks stages from entry to reward on tables of a few rows that each test writes itself. Rows go
 * in first, then Load reads them, and MapOf finds a map only after that. The role, its bag and the
 * recorded tips carry the results, while time comes from a field the tests move by hand. Tests of
 * chance repeat a draw thousands of times and allow a margin of several standard deviations.
 */
#include "battle/Stages.h"
#include "battle/Drops.h"
#include "battle/Sweeps.h"
#include "engine/Numbers.h"
#include "tests/Growth.h"
#include <gmock/gmock.h>

namespace {

class Stages : public Rules {
protected:
    // The caller picks the row, so two maps in a test need different ones. Monsters are written as
    // id/count joined by +: 1/3+2/1 is three of monster 1 and one of monster 2.
    void PutMap(int row, const std::string& id, int type, int level, const std::string& monsters = "1/1") {
        PutRow("Config/BaseMap", 1 + row,
               Row(10, {{1, id},
                        {2, "图" + id},
                        {3, std::to_string(type)},
                        {4, std::to_string(level)},
                        {5, monsters},
                        {9, "3"}}));
    }
    // The row follows from the id, which therefore has to be a number. Drops are written as
    // id*chance, each ended by ^, with the chance in millionths.
    void PutMonster(const std::string& id, int level, const std::string& drops, const std::string& quality = "1") {
        PutRow("Config/MonsterTable", 2 + std::stoi(id),
               Row(38, {{1, id}, {2, "怪" + id}, {4, std::to_string(level)}, {5, quality}, {10, "100"}, {36, drops}}));
    }
    // An addcount of 1 marks the stage as won. The highest floor only ever rises, so wins may be
    // recorded in any order.
    void Won(int id) {
        LogCopy& stage = role->logCopy.emplace_back();
        stage.id = std::to_string(id);
        stage.maptype = MapType::Fam;
        stage.addcount = 1;
        stage.maxFloor = 100;
        role->maxfloor = std::max(role->maxfloor, id);
    }
    const Map& MapOf(int id) {
        for (const auto& map : LoadConfig::instance->map)
            if (map->id == std::to_string(id))
                return *map;
        throw std::runtime_error("no map " + std::to_string(id));
    }
    // Stands in for the clock, so an hour passes by adding to now.
    std::int64_t Now() override { return now; }

    std::int64_t now = 1'700'000'000;
};

}

// Level 999 marks a closed realm, and UpdateChain opens the next one by writing its real level
// into the loaded map. The ids have gaps: after 5070133 comes 5070191, with the level still rising
// by 5, from 240 to 245.
TEST_F(Stages, AWonRealmOpensTheNext) {
    int row = 1;
    for (int id : {5070103, 5070104, 5070105, 5070133, 5070191, 5070192, 5070193})
        PutMap(row++, std::to_string(id), MapType::Fam, id == 5070103 ? 90 : 999);
    Load();
    role->level = 300;

    UpdateChain(*role, MapType::Fam);
    EXPECT_EQ(MapsInReach(*role, MapType::Fam).size(), 1U);

    constexpr struct {
        int won, opened, level, closed;
    } steps[] = {{5070103, 5070104, 95, 5070105},
                 {5070132, 5070133, 240, 5070191},
                 {5070133, 5070191, 245, 5070192},
                 {5070191, 5070192, 250, 5070193}};
    for (auto [won, opened, level, closed] : steps) {
        Won(won);
        UpdateChain(*role, MapType::Fam);
        EXPECT_EQ(MapOf(opened).level, level) << won;
        EXPECT_EQ(MapOf(closed).level, 999) << won;
    }
    // With the same wins but a lower level the realm closes again, so the chain is worked out anew
    // at each call and not merely extended.
    role->level = 220;
    UpdateChain(*role, MapType::Fam);
    EXPECT_EQ(MapOf(5070192).level, 999);
}

// The list reaches 25 levels above the role, 125 for level 100, but stops at 300 although the
// table goes on to 330. The filter cuts off the low end, at 76 for level 100 and at 256 for level
// 300.
TEST_F(Stages, ListsHoldWhatTheRoleCanReach) {
    for (int level = 1; level <= 330; level++)
        PutMap(level, std::to_string(level), MapType::NormalLevel, level);
    Load();
    auto range = [&](float level, bool filter) {
        role->level = level;
        role->log->mapfilter = filter;
        auto maps = MapsInReach(*role, MapType::NormalLevel);
        return std::pair(maps.front()->level, maps.back()->level);
    };
    EXPECT_EQ(range(100, false), std::pair(1.f, 125.f));
    EXPECT_EQ(range(100, true), std::pair(76.f, 125.f));
    EXPECT_EQ(range(300, true), std::pair(256.f, 300.f));
}

// A copy sends all four monsters in the order written. A normal level sends one, drawn by the
// counts as weights, so monster 2 comes in one of four fights: about 1000 of 4000.
TEST_F(Stages, ANormalLevelSendsOneOfItsMonsters) {
    PutMap(1, "7", MapType::NormalLevel, 1, "1/3+2/1");
    PutMap(2, "8", MapType::Copy, 1, "1/3+2/1");
    PutMonster("1", 1, "");
    PutMonster("2", 1, "");
    Load();
    auto copy = GetMonsters(MapOf(8), *role);
    ASSERT_EQ(copy.size(), 4U);
    EXPECT_EQ(copy[3]->id, "2");
    int second = 0;
    for (int i = 0; i < 4000; i++) {
        auto met = GetMonsters(MapOf(7), *role);
        ASSERT_EQ(met.size(), 1U);
        second += met[0]->id == "2";
    }
    EXPECT_NEAR(second, 1000, 120);
}

// The wait is 3600 seconds. A fight dated in the future counts as over, or a clock set back would
// lock the boss for longer than an hour. A refused entry must cost no energy.
TEST_F(Stages, ABossIsBackAfterAnHour) {
    PutMap(1, "7", MapType::BOSS, 20);
    Load();
    EXPECT_TRUE(PayEntry(*role, MapOf(7)));
    float energy = role->Energy();
    now += 3599;
    EXPECT_EQ(UntilBossReturns(role->logCopy[0], now), 1);
    EXPECT_EQ(UntilBossReturns(role->logCopy[0], now - DateTime::Day), 0) << "the clock ran ahead at the fight";
    EXPECT_FALSE(PayEntry(*role, MapOf(7)));
    EXPECT_EQ(role->Energy(), energy);
    now += 1;
    EXPECT_TRUE(PayEntry(*role, MapOf(7)));
}

// The price shown is cut to a whole number: 1200.12 is still too little for the 1200 in the
// message.
TEST_F(Stages, ACopyCostsEnergyAndAnEntry) {
    PutMap(1, "7", MapType::Copy, 20);
    Load();
    role->SetEnergy(1200.12f);
    EXPECT_FALSE(PayEntry(*role, MapOf(7)));
    EXPECT_EQ(tips.back(), "挑战需要1200点精力");
    role->SetEnergy(80000);
    for (int entry = 0; entry < 3; entry++)
        EXPECT_TRUE(PayEntry(*role, MapOf(7)));
    EXPECT_FALSE(PayEntry(*role, MapOf(7)));
    EXPECT_EQ(tips.back(), "次数不足");

    // Both prices grow by the factor 1.6 with a purchase: 1280 * 1.6 = 2048 for an entry and 800 *
    // 1.6 = 1280 for food.
    LogCopy& stage = role->logCopy[0];
    EXPECT_FLOAT_EQ(CopyPrice(stage), 1280);
    stage.SetLimitCount(4);
    EXPECT_FLOAT_EQ(CopyPrice(stage), 2048);
    EXPECT_FLOAT_EQ(FoodPrice(*role), 800);
    role->log->SetMaxbuyfood(1);
    EXPECT_FLOAT_EQ(FoodPrice(*role), 1280);
}

// A changed name tells a strengthened monster from a plain one. About 2786 of 20000 are expected
// from level 31 on and 835 at level 30. The product has to come first in these integer sums, since
// 203 / 1457 alone would be 0.
TEST_F(Stages, StrongMonstersAreRareAndRarerForBeginners) {
    auto stronger = [&](float level) {
        int count = 0;
        for (int i = 0; i < 20000; i++) {
            Monster monster;
            StrengthenByChance(monster, level);
            count += monster.nickName != Monster().nickName;
        }
        return count;
    };
    EXPECT_NEAR(stronger(31), 20000 * 203 / 1457, 250);
    EXPECT_NEAR(stronger(30), 20000 * 203 / 4859, 150);
}

// A chance of 1000000 is certain and 0 never hits, so the iron listed twice drops once. Drop 9 has
// no item row and is passed over. With autoyb the 500元宝 goes straight to the purse; the other 200
// ingots come on top of the drop list.
TEST_F(Stages, DropsAreShownAndPaid) {
    PutItem(1, "精铁");
    PutItem(2, "500元宝");
    PutItem(3, "面包", {{15, "26"}});
    PutItem(4, "100元宝");
    PutMap(1, "7", MapType::BOSS, 90);
    PutMonster("1", 90, "1*1000000^2*1000000^3*1000000^1*0^9*1000000^", "5");
    Load();
    role->log->autoyb = true;
    role->level = 60;
    role->SetAlreadyenergy(3 * role->Maxenergy());
    GetReward(*role, *LoadConfig::instance->GetMonster("1"), MapOf(7));
    EXPECT_EQ(bag.Count("精铁"), 1);
    EXPECT_EQ(bag.Count("面包"), 0);
    EXPECT_EQ(role->yB(), 700);
    EXPECT_EQ(role->Killbosscount(), 1);
    EXPECT_THAT(tips.front(), testing::StartsWith("战胜怪1得到 <"));
}

// AddKill only collects; the bag stays empty until HandOut pays the sum, with one tip instead of
// one per kill. Half a chance over 2000 kills gives about 1000.
TEST_F(Stages, ASweepHandsOutEachKindOnce) {
    PutItem(1, "精铁");
    PutItem(2, "棉布3级", {{1, "6001231"}});
    PutMap(1, "7", MapType::NormalLevel, 90);
    PutMonster("1", 90, "1*500000^70000*1000000");
    Load();
    auto monster = LoadConfig::instance->GetMonster("1");
    Gathered gathered;
    for (int i = 0; i < 2000; i++)
        gathered.AddKill(*role, *monster, DropsOf(*monster), MapOf(7));
    EXPECT_EQ(bag.Count("精铁"), 0);
    tips.clear();
    gathered.HandOut(*role, MapOf(7));
    EXPECT_NEAR(bag.Count("精铁"), 1000, 100);
    EXPECT_EQ(tips.size(), 1U);
    EXPECT_EQ(role->Killcount(), 2000);

    // The bag is emptied so that the second payment is counted alone. This one draws no lots:
    // 10001 * 0.5 is cut to 5000, and the certain 70000 entry is booked as cloth, one per kill.
    bag = {};
    PayExpectedDrops(*role, *monster, MapOf(7), 10001);
    EXPECT_EQ(bag.Count("精铁"), 5000);
    EXPECT_EQ(bag.Count("棉布3级"), 10001);
}

// Each of the 12 kills drops a piece for certain. The bag takes 4 + 1 = 5, which leaves 7 to throw
// away.
TEST_F(Growth, ASweepSaysHowManyPiecesAFullBagThrewAway) {
    role->log->maxBagCount = 4; // and one more than that
    role->log->clearEquipment = -1;
    Monster monster;
    monster.level = 20;
    monster.droplist = {"70000*1000000"};
    Gathered gathered;
    for (int i = 0; i < 12; i++)
        gathered.AddKill(*role, monster, DropsOf(monster), {});
    gathered.HandOut(*role, {});
    EXPECT_EQ(bag.equipmentList.size(), 5U);
    EXPECT_EQ(tips.back(), "<color=red>背包已满，只好丢弃了7件装备</color>");
}

// Near 15 million a float holds whole numbers only, so count times price can round to more than
// the energy it was divided from. The 3000 values in a row pass some 84 multiples of the price,
// where that matters; the sweep must still be paid and never leave the energy negative.
TEST_F(Stages, TheLargestSweepOnOfferIsNeverRefused) {
    PutMap(1, "7", MapType::NormalLevel, 90);
    PutMonster("1", 90, "");
    Load();
    Monsters waves = GetMonsters(MapOf(7), *role);
    for (int energy = 15'000'000; energy < 15'003'000; energy++) {
        role->SetEnergy(static_cast<float>(energy));
        float each = 35.472F;
        EXPECT_TRUE(PaySweep(*role, MapOf(7), waves, each, numbers::ToInt(role->Energy() / each))) << energy;
        EXPECT_GE(role->Energy(), 0) << energy;
    }
}

// The most on offer is what the energy pays for: 80000 / 29.76 = 2688.17, so 2688. Ten sweeps are
// too few, eleven are the least. Without a hit rate to win by, the offer is refused.
TEST_F(Stages, ASweepHasItsPriceAndItsLeastCount) {
    PutMap(1, "7", MapType::NormalLevel, 90);
    PutMap(2, "8", MapType::Copy, 90);
    PutMonster("1", 90, "");
    Load();
    role->level = 100;
    role->SetEnergy(80000);
    role->maxHp2 = 1000;
    role->attack2 = 1e9f;
    role->finalHit = 1;
    role->hitRate = 1;
    EXPECT_FALSE(OfferSweep(*role, MapOf(8))); // never won
    role->speHitrate = 1e9f;
    auto offer = OfferSweep(*role, MapOf(7));
    ASSERT_TRUE(offer);
    EXPECT_NEAR(offer->energy, 29.76, 0.01);
    EXPECT_EQ(offer->most, 2688);
    Monsters waves = GetMonsters(MapOf(7), *role);
    EXPECT_FALSE(PaySweep(*role, MapOf(7), waves, offer->energy, 10));
    EXPECT_TRUE(PaySweep(*role, MapOf(7), waves, offer->energy, 11));
    EXPECT_NEAR(role->Energy(), 80000 - 11 * 29.76, 0.1);

    role->speHitrate = -1e9f;
    EXPECT_FALSE(OfferSweep(*role, MapOf(7)));
    EXPECT_EQ(tips.back(), "你的战力不足以扫荡当前地图");

    // A copy won before is offered even at this hopeless hit rate, and here the entries set the
    // most: 3 allowed - 1 used = 2.
    LogCopy& stage = role->logCopy.emplace_back();
    stage.id = "8";
    stage.addcount = 1;
    stage.die = true;
    stage.SetLimitCount(3);
    stage.SetAlreadyCount(1);
    EXPECT_EQ(OfferSweep(*role, MapOf(8))->most, 2);
}
