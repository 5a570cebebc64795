#include "Chart.h"
#include "Conditions.h"
#include "MadeRoles.h"
#include "Odds.h"
#include "PatientPlayer.h"
#include "battle/Fight.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/NumberFormat.h"
#include "progression/Realms.h"
#include <algorithm>
#include <cmath>
#include <iostream>
#include <set>
#include <utility>

// How a role grows, from the sheets as they stand: a changed number can be tried at once.

namespace {

constexpr auto Usage = "curve play DATA [DAYS] [SEED]     a patient player, day by day, and what holds of his days\n"
                       "curve chart DATA [DAYS] [SEED]    the same as a picture (SVG)\n"
                       "curve late DATA [SEED]            the same player on to the last door, and what he waits for\n"
                       "curve homes DATA [DAY …]          his game after these days, in new folders day-N of this one\n"
                       "curve role DATA                   the rows of balance/role.tsv, from his growth\n"
                       "curve levels DATA [LEVEL …]       an ordinary role beside the monsters of its level\n"
                       "curve hang DATA [LEVEL …]         how long its fights last when it is left alone\n";

using Numbers = std::vector<int>;

constexpr int Month = 30, MortalDays = 90;
constexpr int DaysAtADoor = 3, MostDaysADoor = 365;

std::string Percent(double share) {
    return numbers::Fixed(share * 100, 0) + "%";
}

// ---- the patient player

struct Played {
    Played(const Sheets& sheets, const Numbers& daysAndSeed) : life(sheets) {
        Random::Seed(daysAndSeed.size() > 1 ? daysAndSeed[1] : 1);
        Play(daysAndSeed.empty() ? Month : std::max(daysAndSeed[0], 1));
    }

    void Play(int days) {
        while (days-- > 0)
            player.PlayDay();
    }

    // False beyond the last.
    bool GoToNextDoor() {
        if (life.role.level >= Player::maxLV)
            return false;
        LiftToNextDoor(life);
        Play(DaysAtADoor);
        life.diary.levels[numbers::ToInt(life.role.level)].strength = Strength::Of(life.role);
        return true;
    }

    Life life;
    PatientPlayer player{life};
};

void ShowDay(const Diary& diary, int day) {
    const Diary::Page& page = diary.days[day - 1];
    std::printf("%3d %5.0f %8.2g %7.0f %5s %6.0f %6.0f %8.0f", day, page.level, page.power, page.partnerLevel,
                Percent(page.partnerShare).c_str(), page.hearts, page.bosses, page.fights);
    for (const Diary::Account& account : page.accounts)
        std::printf(" %8.2g %8.2g", account.earned, account.held);
    for (const Diary::Opening& opening : diary.openings)
        if (opening.OnDay() == day && opening.kind == Diary::Opening::Feature)
            std::cout << ' ' << opening.name;
    std::cout << '\n';
}

int Play(const Sheets& sheets, const Numbers& given) {
    Played played(sheets, given);
    const Diary& diary = played.life.diary;
    std::cout << "day level    power partner share hearts bosses   fights  earned and held: gold, ingots, 玄星石, "
                 "极冰石胆, K "
                 "coins, contribution; what opens\n";
    for (int day = 1; day <= std::ssize(diary.days); day++)
        ShowDay(diary, day);
    for (int level : {2, 10, 20, 30, 40, 50})
        if (diary.levels.contains(level))
            std::cout << "level " << level << " after " << TimeText(diary.levels.at(level).time) << '\n';
    std::vector<Verdict> verdicts = Judge(diary, sheets);
    for (const Verdict& verdict : verdicts) {
        std::cout << (verdict.Holds() ? "holds: " : "FAILS: ") << verdict.condition << '\n';
        for (const std::string& line : verdict.figures)
            std::cout << "    " << line << '\n';
        for (const std::string& line : verdict.faults)
            std::cout << "  ! " << line << '\n';
    }
    return std::ranges::all_of(verdicts, &Verdict::Holds) ? 0 : 1;
}

int Draw(const Sheets& sheets, const Numbers& given) {
    std::cout << Chart(Played(sheets, given).life.diary);
    return 0;
}

int LeaveHomes(const Sheets& sheets, const Numbers& given) {
    Played played(sheets, {1});
    for (int day : given.empty() ? std::set{Month} : std::set(given.begin(), given.end())) {
        played.Play(day - static_cast<int>(played.life.diary.days.size()));
        std::string home = "day-" + numbers::Text(day);
        played.player.Leave(home);
        std::cout << home << ": level " << played.life.role.level << '\n';
    }
    return 0;
}

void ShowDoor(const Diary& diary, int level, const Diary::Door& door) {
    auto day = door.passed > 0 ? static_cast<std::size_t>(door.passed / Day) + 1 : diary.days.size();
    const Diary::Page& page = diary.days.at(day - 1);
    std::printf("%4d %7.0f %6s %8.2g %8.2g %8.2g %8.2g %8.2g", level, std::floor(door.reached / Day) + 1,
                door.passed > 0 ? std::to_string(day).c_str() : "never", page.power, page.bosses, page.magicCoins,
                page.spiritStones, page.merit);
    for (const auto& [need, until] : door.lacked)
        if (until - door.reached >= Day)
            std::cout << "  " << need << ' ' << TimeText(until - door.reached);
    std::cout << '\n';
}

int Late(const Sheets& sheets, const Numbers& seed) {
    Played played(sheets, {MortalDays, seed.empty() ? 1 : seed[0]});
    const Player& role = played.life.role;
    const Diary& diary = played.life.diary;
    for (int days = 0; realms::HasNext(role) && days < MostDaysADoor;) {
        Rebirth stage = role.rb;
        played.Play(1);
        days = role.rb == stage ? days + 1 : 0;
    }
    std::cout << "door reached passed    power   bosses     魔币     灵石     战功  what he waited for\n";
    for (const auto& [level, door] : diary.doors)
        ShowDoor(diary, level, door);
    std::cout << "first done on day:";
    for (const Diary::Opening& opening : diary.openings)
        if (opening.kind == Diary::Opening::Feature && opening.OnDay() > MortalDays)
            std::cout << ' ' << opening.name << ' ' << opening.OnDay();
    std::cout << '\n';
    if (!realms::HasNext(role)) {
        std::cout << "holds: every door is passed within a year of the one before\n";
        return 0;
    }
    std::printf("FAILS: a year after his last breakthrough he is at level %.0f\n", role.level);
    for (const realms::Need& need : realms::Needs(role))
        if (!need.Met())
            std::printf("    lacks %s: %.3g of %.3g\n", need.name.c_str(), need.owned, need.needed);
    return 1;
}

// Two digits, and no exponent.
std::string Rounded(double value) {
    int zeros = std::max(static_cast<int>(std::log10(std::max(value, 1.))) - 1, 0);
    return numbers::Fixed(value / std::pow(10, zeros), 0) + std::string(zeros, '0');
}

// He grows by leaps, and others make them later: each row is a share of what he had over the levels before it.
int WriteRole(const Sheets& sheets, const Numbers&) {
    constexpr double share = 0.6;
    constexpr int furthestBack = 10; // levels
    Played played(sheets, {MortalDays});
    while (played.GoToNextDoor())
        ;
    const auto& levels = played.life.diary.levels;
    for (int rowBefore = 0; int level : sheets.OrdinaryLevels()) {
        int looksBack = std::min(level - std::exchange(rowBefore, level), furthestBack);
        if (level < FirstComparedLevel)
            continue;
        auto first = levels.lower_bound(level - looksBack), last = levels.upper_bound(level);
        std::cout << level;
        for (double Strength::*value :
             {&Strength::attack, &Strength::defence, &Strength::life, &Strength::hit, &Strength::dodge, &Strength::crit,
              &Strength::critResistance, &Strength::hearts}) {
            double logs = 0, count = 0;
            for (auto arrival = first; arrival != last; ++arrival, count++)
                logs += std::log(std::max(arrival->second.strength.*value, 1.));
            std::cout << '\t' << Rounded(share * std::exp(logs / count));
        }
        std::cout << '\n';
    }
    return 0;
}

// ---- the ordinary role

Numbers LevelsOr(const Numbers& given) {
    return given.empty() ? Numbers{1, 5, 10, 20, 30, 40, 50, 59, 70, 89, 100, 119, 149, 179, 209, 239, 255} : given;
}

void ShowOdds(Player& role, const Map& map) {
    std::cout << "  " << map.nickName << " Lv." << map.level << '\n';
    for (const std::string& id : IdsOf(map)) {
        Odds odds = Meet(role, id, UsualRounds);
        auto monster = LoadConfig::instance->GetMonster(id);
        std::cout << "    " << monster->nickName << (monster->boss ? "[BOSS]" : "") << ": wins " << Percent(odds.wins)
                  << ", " << numbers::Fixed(odds.hits, 1) << " blows, keeps " << Percent(odds.life) << " life\n";
    }
}

int Levels(const Sheets& sheets, const Numbers& given) {
    for (int level : LevelsOr(given)) {
        Life life(sheets);
        MakeOrdinary(life, level);
        Player& role = life.role;
        std::cout << "level " << level << ": attack " << ConvertNum2(role.attack2) << ", defence "
                  << ConvertNum2(role.defence2) << ", life " << ConvertNum2(role.maxHp2) << '\n';
        for (int type : {MapType::NormalLevel, MapType::Copy, MapType::BOSS})
            if (auto map = MapFor(role.level, type))
                ShowOdds(role, *map);
    }
    return 0;
}

int Hang(const Sheets& sheets, const Numbers& given) {
    std::cout << "level  map until a loss energy pays   lasts  half an hour\n";
    for (int level : LevelsOr(given)) {
        Life life(sheets);
        MakeOrdinary(life, level);
        auto own = MapFor(life.role.level, MapType::NormalLevel);
        for (const auto& map : {MapFor(own->level - 1, MapType::NormalLevel), own}) {
            if (!map)
                continue;
            HangingUp run = HangUp(life.role, *map);
            std::printf("%5d %4.0f %12s %11.0f %7s %13s\n", level, map->level,
                        run.loss > 0 ? numbers::Fixed(1 / run.loss, 0).c_str() : "never", run.fights,
                        Percent(run.LastsItsEnergy()).c_str(), Percent(run.LastsHalfAnHour()).c_str());
        }
    }
    return 0;
}

const std::map<std::string, int (*)(const Sheets&, const Numbers&)> Commands{
    {"play", Play},      {"chart", Draw},    {"late", Late}, {"homes", LeaveHomes},
    {"role", WriteRole}, {"levels", Levels}, {"hang", Hang}};

}

int main(int count, char** arguments) {
    if (count < 3 || !Commands.contains(arguments[1])) {
        std::cerr << Usage;
        return 2;
    }
    Numbers given;
    for (int i = 3; i < count; i++)
        given.push_back(numbers::ParseInt(arguments[i]));
    try {
        return Commands.at(arguments[1])(Sheets(arguments[2]), given);
    } catch (const std::exception& error) {
        std::cerr << "error: " << error.what() << '\n';
        return 2;
    }
}
