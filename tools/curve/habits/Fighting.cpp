#include "Fighting.h"
#include "Chores.h"
#include "battle/Drops.h"
#include "battle/Fight.h"
#include "challenges/Xiangyang.h"
#include "engine/Numbers.h"
#include "model/Gates.h"
#include "progression/Realms.h"
#include "tools/curve/Odds.h"
#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

namespace {

// How many seconds each of these takes.
constexpr double SecondsToFindAPlace = 10, SecondsOfASweep = 15, SecondsBetweenFights = 0.1;
constexpr double SecondsPerLogLine = 0.08 / 10; // with the speed powder, which every fifth level brings

constexpr int LeastSweep = 11;
constexpr int PlacesCompared = 3;

// One more entry is bought while its price is below this share of his ingots, up to `MostEntries` a day.
constexpr double EntryShareOfIngots = 0.01;
constexpr float MostEntries = 9;

enum Source { BoughtEntry = 104, WonExp = 123, FightEnergy = 127, WonGold = 143 };

std::string NameOfKind(const Map& map) {
    return map.maptype == MapType::Copy ? "副本" : map.maptype == MapType::Fam ? "秘境" : "BOSS";
}

}

// ---- the lists

void Fighting::SpendDailyEntries() {
    if (role.level >= gates::Xiangyang)
        xiangyang::ListAsBosses();
    GoThroughLists();
    if (chores::IsImmortal(role))
        return; // his cards wait until they fill a sweep
    // He keeps ten of each, since their texts say that the breakthrough at level 239 takes them.
    const double kept = role.rb <= Rebirth::Six ? 10 : 0;
    for (const char* card : {"副本重置卡", "秘境刷新卡", "BOSS刷新卡"})
        if (simulation.bag.Count(card) > kept && simulation.Use(card))
            GoThroughLists();
}

void Fighting::GoThroughLists() {
    simulation.diary.BookPurses();
    for (LogCopy& stage : role.logCopy)
        if (stage.maptype == MapType::Copy && stage.addcount >= 1)
            BuyEntries(stage);
    simulation.diary.BookPurses();
    for (auto [type, level] :
         {std::pair{MapType::Fam, gates::SecretRealms}, {MapType::Copy, 0}, {MapType::BOSS, gates::Bosses}})
        // Each realm opens the next one, and a copy that was won can be swept.
        for (bool won = role.level >= level; std::exchange(won, false);) {
            UpdateChain(role, type);
            for (const auto& map : MapsInReach(role, type))
                won |= Visit(*map);
        }
    simulation.diary.BookPurses();
}

// Sweeps the map or fights there, if it is open and he dares to. Returns whether he fought and won.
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
    // A secret realm takes no energy, and every wave beaten pays. At level 1 he is sent into the tomb, and grows strong
    // enough for its master on the way.
    bool dares = map.maptype == MapType::Fam || role.level == 1;
    if (!known && !dares && !WinsAll(role, map))
        return false;
    simulation.now += known ? 0 : SecondsToFindAPlace; // one press fights all bosses that he knows
    return Clear(map);
}

void Fighting::BuyEntries(LogCopy& copy) {
    while (copy.LimitCount() < MostEntries && CopyPrice(copy) < EntryShareOfIngots * role.yB()) {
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
        NoteExperience(paid->exp);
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
        simulation.diary.NoteOpening(NameOfKind(map));
    if (left > 0)
        return false;
    simulation.diary.NoteOpening(map.nickName, Diary::Opening::Place);
    return true;
}

// ---- normal levels

bool Fighting::Earn() {
    Choose();
    // A win lifts him by one level at most, so when he has the experience for more he fights instead of sweeping.
    bool levelWaits = role.level < static_cast<float>(role.LevelCap()) && role.Exp() >= role.maxExp;
    if (best && best->level >= FirstSweptLevel && !levelWaits)
        return Sweep();
    if (!best || !meals.EatFor(NormalEnergy))
        return false;
    Fight();
    return true;
}

// Chooses the place that pays the most experience for its energy, among the hardest where he wins.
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
    simulation.now += best == before ? 0 : SecondsToFindAPlace;
}

void Fighting::Fight() {
    auto monster = GetMonsters(*best, role).front();
    StrengthenByChance(*monster, role.level);
    role.AddEnergy(-NormalEnergy, FightEnergy);
    simulation.diary.today.fights++;
    Beat(*monster, *best);
}

// Sweeps only as far as the next level, since a better place may open with it.
bool Fighting::Sweep() {
    meals.Fill();
    auto offer = OfferSweep(role, *best);
    if (!offer)
        return false;
    Monsters waves = GetMonsters(*best, role);
    double toNextLevel = std::ceil((role.maxExp - role.Exp()) / (waves.front()->Exp() * role.speExp));
    int count = offer->most - 1; // the last one may be lost to rounding
    if (!realms::IsAtTheDoor(role))
        count = std::clamp(numbers::ToInt(toNextLevel), LeastSweep, count);
    auto paid = PaySweep(role, *best, waves, offer->energy, count);
    if (!paid)
        return false;
    if (count >= FirstExpectedSweep)
        PayExpectedDrops(role, *waves.front(), *best, count);
    else
        HandOutWaves(role, *best, waves, count);
    NoteExperience(paid->exp);
    simulation.diary.today.fights += count;
    simulation.now += SecondsOfASweep;
    simulation.diary.NoteOpening("扫荡");
    return true;
}

bool Fighting::Beat(Monster& monster, const Map& map) {
    Monster opponent = monster;
    FightLog fight = ComputeFight(role, opponent, CostOf(map).rounds);
    simulation.now += SecondsPerLogLine * static_cast<double>(fight.log.size() + 1) + SecondsBetweenFights;
    if (!fight.thiswin)
        return false;
    simulation.diary.NoteOpening("历练");
    role.AddGold(monster.Gold(), WonGold);
    role.AddExp(monster.Exp(), WonExp);
    NoteExperience(monster.Exp());
    GetReward(role, monster, map);
    return true;
}
