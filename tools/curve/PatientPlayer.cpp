#include "PatientPlayer.h"
#include "Odds.h"
#include "activities/SignIn.h"
#include "activities/TimeAway.h"
#include "battle/Drops.h"
#include "battle/Fight.h"
#include "battle/Sweeps.h"
#include "engine/DateTime.h"
#include "engine/Numbers.h"
#include "model/Food.h"
#include "model/LoadConfig.h"
#include "progression/Accessories.h"
#include "progression/Hearts.h"
#include "progression/Realms.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr double Minute = 60, Hour = 3600, Day = 86400;

// When he plays: hours after the role was made, one evening at seven, and for how long.
struct Sitting {
    double hour, minutes;
};
constexpr Sitting Sittings[] = {{0, 60}, {3, 20}, {13, 15}, {17.5, 20}};

constexpr double Look = 10;               // seconds to find the way to another place
constexpr double LineOfFight = 0.08 / 10; // with the speed powder, which every fifth level brings
constexpr double BetweenFights = 0.1;
constexpr float LeastSweepEnergy = 1200;

// The second breakthrough asks for three hearts, the third for eight.
int HeartsThatCount(const Player& role) {
    return role.rb < Rebirth::Two ? 3 : role.rb == Rebirth::Two ? 8 : 9;
}

}

void PatientPlayer::PlayDay() {
    double day = growing.now;
    for (auto [hour, minutes] : Sittings) {
        double away = day + hour * Hour - growing.now;
        if (away > 0)
            ComeBack(away);
        if (hour == Sittings[2].hour)
            SignIn(role, DateTime::InChina(Game().Now()));
        Sit(minutes * Minute);
    }
    ComeBack(day + Day - growing.now);
}

void PatientPlayer::ComeBack(double away) {
    TimeAway earned = EarnedAway(role, away);
    growing.now += away;
    role.AddExp(earned.exp, 157);
    role.AddEnergy(earned.energy, 139);
}

void PatientPlayer::Sit(double seconds) {
    double end = growing.now + seconds;
    Rounds();
    while (growing.now < end && Earn()) {
        for (int level = static_cast<int>(role.level); level > 1 && reached.try_emplace(level, growing.now).second;)
            level--;
        BreakThrough();
    }
    RaiseHearts();
    accessories::QuickUpgrade(role);
    BreakThrough();
    growing.now = std::max(growing.now, end);
}

// Copies, realms and bosses come first: they pay best.
void PatientPlayer::Rounds() {
    for (int type : {MapType::Fam, MapType::Copy, MapType::BOSS}) {
        std::string last;
        // Each realm opens the next one.
        for (bool more = true; more;) {
            more = false;
            UpdateChain(role, type);
            for (const auto& map : MapsInReach(role, type)) {
                LogCopy* stage = FindLogCopy(role, map->id);
                if (map->level == 1 || (stage && type != MapType::BOSS && stage->AlreadyCount() >= stage->LimitCount()))
                    continue;
                if (stage && type == MapType::BOSS && UntilBossReturns(*stage, Game().Now()) > 0)
                    continue;
                while (role.Energy() <= CostOf(*map).energy && Eat())
                    ;
                // A realm costs nothing, and every wave beaten pays.
                if (role.Energy() <= CostOf(*map).energy || (type != MapType::Fam && !WinsAll(role, *map)))
                    continue;
                Enter(map);
                more = true;
            }
        }
    }
}

void PatientPlayer::Enter(const std::shared_ptr<Map>& map) {
    LogCopy* stage = FindLogCopy(role, map->id);
    auto waves = GetMonsters(*map, role);
    if (stage && stage->addcount >= 1 && map->maptype != MapType::BOSS) {
        int left = numbers::ToInt(stage->LimitCount() - stage->AlreadyCount());
        float energy = CostOf(*map).energy;
        if (energy > 0)
            left = std::min(left, static_cast<int>(role.Energy() / energy));
        auto paid = PaySweep(role, *map, waves, energy, left);
        if (!paid)
            return;
        earned += paid->exp;
        HandOutWaves(role, *map, waves, left);
        return;
    }
    growing.now += Look;
    if (!PayEntry(role, *map))
        return;
    int left = static_cast<int>(waves.size());
    map->currentIndex = 0;
    for (const auto& monster : waves) {
        if (!Beat(*monster, *map, CostOf(*map).rounds))
            return role.TotalScore();
        RecordWin(role, *map, --left);
        map->currentIndex++;
    }
    First(map->maptype == MapType::Copy ? "copy" : map->maptype == MapType::Fam ? "realm" : "boss");
}

bool PatientPlayer::Earn() {
    Choose();
    if (!best)
        return false;
    // Each win lifts him by one level, however much experience is left.
    bool waits = realms::AtTheDoor(role);
    bool fights = best->level < FirstSweptLevel || (!waits && role.Exp() >= role.maxExp);
    while (role.Energy() < (fights ? NormalEnergy : LeastSweepEnergy))
        if (!Eat())
            return false;
    if (auto offer = fights ? std::nullopt : OfferSweep(role, *best)) {
        auto monster = GetMonsters(*best, role).front();
        double wanted = std::ceil((role.maxExp - role.Exp()) / (monster->Exp() * role.speExp));
        Sweep(*offer, waits ? offer->most : std::clamp(numbers::ToInt(wanted), 11, offer->most));
    } else
        Fight(best);
    return true;
}

// Among the hardest places that he wins, the one that pays most experience for its energy.
void PatientPlayer::Choose() {
    if (role.level == chosenAt)
        return;
    if (static_cast<int>(role.level) / 5 != static_cast<int>(chosenAt) / 5)
        Rounds();
    growing.WearFinds();
    growing.Tend();
    constexpr int compared = 3;
    auto maps = MapsInReach(role, MapType::NormalLevel);
    double most = 0;
    int won = 0;
    auto before = best;
    for (auto map = maps.rbegin(); map != maps.rend() && won < compared; ++map) {
        if (!WinsAll(role, **map))
            continue;
        won++;
        double energy = NormalEnergy;
        if ((*map)->level >= FirstSweptLevel && role.Energy() >= LeastSweepEnergy)
            if (auto offer = OfferSweep(role, **map))
                energy = offer->energy;
        double pays = LoadConfig::instance->GetMonster(IdsOf(**map).front())->Exp() / energy;
        if (pays > most) {
            most = pays;
            best = *map;
        }
    }
    chosenAt = role.level;
    if (best != before)
        growing.now += Look;
    place = best ? best->nickName : "";
}

void PatientPlayer::Fight(const std::shared_ptr<Map>& map) {
    auto monster = GetMonsters(*map, role).front();
    StrengthenByChance(*monster, role.level);
    role.AddEnergy(-NormalEnergy, 127);
    fights++;
    Beat(*monster, *map, UsualRounds);
}

bool PatientPlayer::Beat(Monster& monster, const Map& map, int rounds) {
    Monster opponent = monster;
    FightLog fight = ComputeFight(role, opponent, rounds);
    growing.now += LineOfFight * (fight.log.size() + 1) + BetweenFights;
    if (!fight.thiswin)
        return false;
    First("win");
    role.AddGold(monster.Gold(), 143);
    role.AddExp(monster.Exp(), 123);
    earned += monster.Exp();
    GetReward(role, monster, map);
    return true;
}

void PatientPlayer::Sweep(const SweepOffer& offer, int count) {
    constexpr double press = 15;
    auto waves = GetMonsters(*best, role);
    auto paid = PaySweep(role, *best, waves, offer.energy, count);
    if (!paid)
        return;
    earned += paid->exp;
    HandOutWaves(role, *best, waves, count);
    fights += count;
    growing.now += press;
    First("sweep");
}

// The smallest food first, and only what there is room for.
bool PatientPlayer::Eat() {
    constexpr const char* foods[] = {"面包", "汉堡",   "炒面",   "煎饼",     "烧鸡",
                                     "牛排", "蛋炒饭", "咖喱饭", "青椒肉丝", "鱼香肉丝"};
    Cook();
    for (const char* food : foods)
        if (growing.Take(food)) {
            role.AddEnergy(FoodEnergy(food, role), 130);
            return true;
        }
    return false;
}

// Buys the day's four cheapest meals.
void PatientPlayer::Cook() {
    constexpr float meals = 4;
    role.AddYB(growing.bag.TakeAllYB(), 1);
    while (role.log->Maxbuyfood() < meals && FoodPrice(role) < role.yB()) {
        role.AddYB(-FoodPrice(role), 104);
        role.log->SetMaxbuyfood(role.log->Maxbuyfood() + 1);
        growing.bag.AddItem(GetItem("咖喱饭", 0).get(), true, 1, 6);
    }
}

// A quarter of what he earns goes into the hearts, the lowest first; all of it while he waits for a breakthrough.
void PatientPlayer::RaiseHearts() {
    double budget = realms::AtTheDoor(role) ? role.Exp() : (earned - earnedBefore) / 4;
    earnedBefore = earned;
    while (true) {
        Heart* lowest = &role.heart1;
        for (int i = 2; i <= HeartsThatCount(role); i++)
            if (role.HeartAt(i).CurrentLevel() < lowest->CurrentLevel())
                lowest = &role.HeartAt(i);
        if (hearts::Scrolls(role) < 1)
            budget -= hearts::GetHeartExp(*lowest)->exp;
        if (!lowest->use || budget < 0 || !hearts::RaiseByOne(role, *lowest))
            break;
    }
    role.CalculateBaseAttribute();
}

double PatientPlayer::Larder() const {
    double energy = 0;
    for (const auto& stack : growing.bag.itemList)
        energy += stack->Count() * FoodEnergy(stack->nickName, role);
    return energy;
}

void PatientPlayer::BreakThrough() {
    if (!realms::AtTheDoor(role))
        return;
    int door = numbers::ToInt(role.level);
    if (realms::Transfer(role))
        return First("breakthrough " + numbers::Text(door));
    for (const realms::Need& need : realms::Needs(role))
        if (!need.Met())
            lacked[door][need.name] = growing.now;
}

void PatientPlayer::First(const std::string& what) {
    if (std::ranges::find(firsts, what, &std::pair<std::string, double>::first) == firsts.end())
        firsts.emplace_back(what, growing.now);
}
