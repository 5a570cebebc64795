#include "Fighting.h"
#include "Chores.h"
#include "battle/Drops.h"
#include "battle/Fight.h"
#include "challenges/Xiangyang.h"
#include "engine/Numbers.h"
#include "model/Gates.h"
#include "model/LoadConfig.h"
#include "progression/Realms.h"
#include "tools/curve/Odds.h"
#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

namespace {

// Seconds.
constexpr double FindingAPlace = 10, ASweep = 15, BetweenFights = 0.1;
constexpr double LineOfFight = 0.08 / 10; // with the speed powder, which every fifth level brings

constexpr int LeastSweep = 11;
constexpr int PlacesCompared = 3;

// One more entry is bought while its price is below this share of his ingots, up to so many a day.
constexpr double SmallChange = 0.01;
constexpr float MostEntries = 9;

enum Source { BoughtEntry = 104, WonExp = 123, FightEnergy = 127, WonGold = 143 };

std::string NameOfKind(const Map& map) {
    return map.maptype == MapType::Copy ? "副本" : map.maptype == MapType::Fam ? "秘境" : "BOSS";
}

}

// ---- the lists

void Fighting::Rounds() {
    if (role.level >= gates::Xiangyang)
        xiangyang::ListAsBosses();
    GoThroughLists();
    if (chores::IsImmortal(role))
        return; // his cards wait until they fill a sweep
    // Each card says that the breakthrough of 239 takes ten.
    const double kept = role.rb <= Rebirth::Six ? 10 : 0;
    for (const char* card : {"副本重置卡", "秘境刷新卡", "BOSS刷新卡"})
        if (life.bag.Count(card) > kept && life.Use(card))
            GoThroughLists();
}

void Fighting::GoThroughLists() {
    life.diary.Count();
    for (LogCopy& stage : role.logCopy)
        if (stage.maptype == MapType::Copy && stage.addcount >= 1)
            BuyEntries(stage);
    life.diary.Count();
    for (auto [type, level] :
         {std::pair{MapType::Fam, gates::SecretRealms}, {MapType::Copy, 0}, {MapType::BOSS, gates::Bosses}})
        // Each realm opens the next one, and a copy that was won can be swept.
        for (bool won = role.level >= level; std::exchange(won, false);) {
            UpdateChain(role, type);
            for (const auto& map : MapsInReach(role, type))
                won |= Visit(*map);
        }
    life.diary.Count();
}

// Says whether he has fought there, and won.
bool Fighting::Visit(Map& map) {
    LogCopy* stage = FindLogCopy(role, map.id);
    bool boss = map.maptype == MapType::BOSS;
    bool closed =
        stage && (boss ? UntilBossReturns(*stage, Game().Now()) > 0 : stage->AlreadyCount() >= stage->LimitCount());
    if (map.level == 1 || closed || !meals.EatFor(CostOf(map).energy + 1))
        return false;
    bool known = stage && stage->addcount >= 1;
    if (known && !boss) {
        SweepEntries(map, *stage);
        return false;
    }
    // A realm costs nothing, and every wave beaten pays. Into the tomb he is sent, and outgrows its master on the way.
    bool dares = map.maptype == MapType::Fam || role.level == 1;
    if (!known && !dares && !WinsAll(role, map))
        return false;
    life.now += known ? 0 : FindingAPlace; // the bosses he knows are one key
    return Clear(map);
}

void Fighting::BuyEntries(LogCopy& copy) {
    while (copy.LimitCount() < MostEntries && CopyPrice(copy) < SmallChange * role.yB()) {
        role.AddYB(-CopyPrice(copy), BoughtEntry);
        copy.SetLimitCount(copy.LimitCount() + 1);
    }
}

void Fighting::SweepEntries(const Map& map, LogCopy& stage) {
    int left = numbers::ToInt(stage.LimitCount() - stage.AlreadyCount());
    float energy = map.maptype == MapType::Copy ? SweptCopyEnergy : 0;
    if (!meals.EatFor(energy * static_cast<float>(left)))
        left = numbers::ToInt(role.Energy() / energy);
    Monsters waves = GetMonsters(map, role);
    if (auto paid = PaySweep(role, map, waves, energy, left)) {
        Earned(paid->exp);
        HandOutWaves(role, map, waves, left);
    }
}

bool Fighting::Clear(Map& map) {
    if (!PayEntry(role, map))
        return false;
    Monsters waves = GetMonsters(map, role);
    int left = static_cast<int>(waves.size());
    map.currentIndex = 0;
    for (const auto& monster : waves) {
        if (!Beat(*monster, map))
            break;
        RecordWin(role, map, --left);
        map.currentIndex++;
    }
    role.TotalScore();
    if (map.currentIndex > 0)
        life.diary.Opens(NameOfKind(map));
    if (left > 0)
        return false;
    life.diary.Opens(map.nickName, Diary::Opening::Place);
    return true;
}

// ---- normal levels

bool Fighting::Earn() {
    Choose();
    // Each win lifts him by one level, however much experience waits.
    bool levelWaits = role.level < static_cast<float>(role.LevelCap()) && role.Exp() >= role.maxExp;
    if (best && best->level >= FirstSweptLevel && !levelWaits)
        return Sweep();
    if (!best || !meals.EatFor(NormalEnergy))
        return false;
    Fight();
    return true;
}

// Among the hardest places that he wins, the one that pays most experience for its energy.
void Fighting::Choose() {
    if (std::exchange(chosenAt, role.level) == role.level)
        return;
    double most = 0;
    int won = 0;
    auto before = best;
    Maps maps = MapsInReach(role, MapType::NormalLevel);
    for (const auto& map : maps | std::views::reverse) {
        if (!WinsAll(role, *map))
            continue;
        auto offer = OfferSweep(role, *map);
        double pays = GetMonsters(*map, role).front()->Exp() / (offer ? offer->energy : NormalEnergy);
        if (pays > most) {
            most = pays;
            best = map;
        }
        if (++won == PlacesCompared)
            break;
    }
    life.now += best == before ? 0 : FindingAPlace;
}

void Fighting::Fight() {
    auto monster = GetMonsters(*best, role).front();
    StrengthenByChance(*monster, role.level);
    role.AddEnergy(-NormalEnergy, FightEnergy);
    life.diary.today.fights++;
    Beat(*monster, *best);
}

// As far as the next level: a better place may open with it.
bool Fighting::Sweep() {
    meals.Fill();
    auto offer = OfferSweep(role, *best);
    if (!offer)
        return false;
    Monsters waves = GetMonsters(*best, role);
    double toNextLevel = std::ceil((role.maxExp - role.Exp()) / (waves.front()->Exp() * role.speExp));
    int count = offer->most - 1; // the last one may be lost to rounding
    if (!realms::AtTheDoor(role))
        count = std::clamp(numbers::ToInt(toNextLevel), LeastSweep, count);
    auto paid = PaySweep(role, *best, waves, offer->energy, count);
    if (!paid)
        return false;
    if (count >= FirstExpectedSweep)
        PayExpectedDrops(role, *waves.front(), *best, count);
    else
        HandOutWaves(role, *best, waves, count);
    Earned(paid->exp);
    life.diary.today.fights += count;
    life.now += ASweep;
    life.diary.Opens("扫荡");
    return true;
}

bool Fighting::Beat(Monster& monster, const Map& map) {
    Monster opponent = monster;
    FightLog fight = ComputeFight(role, opponent, CostOf(map).rounds);
    life.now += LineOfFight * static_cast<double>(fight.log.size() + 1) + BetweenFights;
    if (!fight.thiswin)
        return false;
    life.diary.Opens("历练");
    role.AddGold(monster.Gold(), WonGold);
    role.AddExp(monster.Exp(), WonExp);
    Earned(monster.Exp());
    GetReward(role, monster, map);
    return true;
}
