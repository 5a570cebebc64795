#include "Chart.h"
#include "Conditions.h"
#include "LateConditions.h"
#include "MadeRoles.h"
#include "Odds.h"
#include "PatientPlayer.h"
#include "battle/Fight.h"
#include "engine/Files.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "model/NumberFormat.h"
#include <algorithm>
#include <cmath>
#include <iostream>
#include <set>
#include <utility>

// Shows how a role grows, with the sheets as they stand: a changed number can be tried at once.

namespace {

constexpr auto Usage =
    "curve play DATA [DAYS] [SEED]     a patient player, day by day, and a verdict on his days\n"
    "curve chart DATA [DAYS] [SEED]    the same as a picture (SVG)\n"
    "curve late DATA [SEED]            the same player on to the last level, and a verdict on his year\n"
    "curve homes DATA [DAY …]          his game after these days, in new folders day-N of this one\n"
    "curve role DATA [SEED]            the rows of balance/role.tsv, from his growth\n"
    "curve firsts DATA [SEED]          the copies and bosses from 50 to 130, with and without his upgrades\n"
    "curve levels DATA [LEVEL …]       an ordinary role against the monsters of its level\n"
    "curve hang DATA [LEVEL …]         how long its fights last when it is left alone\n";

using Numbers = std::vector<int>;

constexpr int Month = 30, MostDaysPerDoor = 120;

std::string Percent(double share) {
    return numbers::Fixed(share * 100, 0) + "%";
}

// ---- the patient player

struct Played {
    Played(const Sheets& sheets, const Numbers& daysAndSeed) : simulation(sheets) {
        Random::Seed(daysAndSeed.size() > 1 ? daysAndSeed[1] : 1);
        Play(daysAndSeed.empty() ? Month : std::max(daysAndSeed[0], 1));
    }

    void Play(int days) {
        while (days-- > 0)
            player.PlayDay();
    }

    // Plays through the last door and on to the last level, unless a door holds the player up for good.
    void PlayToTheEnd() {
        for (int days = 0; simulation.role.level < Player::maxLV && days < MostDaysPerDoor;) {
            Rebirth stage = simulation.role.rb;
            player.PlayDay();
            days = simulation.role.rb == stage ? days + 1 : 0;
        }
    }

    Simulation simulation;
    PatientPlayer player{simulation};
};

Numbers FirstDayOf(const Numbers& seed) {
    return {1, seed.empty() ? 1 : seed[0]};
}

// Prints the verdicts, and returns the program's exit status.
int Pronounce(const std::vector<Verdict>& verdicts) {
    for (const Verdict& verdict : verdicts) {
        std::cout << (verdict.Holds() ? "holds: " : "FAILS: ") << verdict.condition << '\n';
        for (const std::string& line : verdict.figures)
            std::cout << "    " << line << '\n';
        for (const std::string& line : verdict.faults)
            std::cout << "  ! " << line << '\n';
    }
    return std::ranges::all_of(verdicts, &Verdict::Holds) ? 0 : 1;
}

void ShowPurseNames(const Diary& diary) {
    std::cout << "  earned and held:";
    for (Purse purse : Purses)
        if (diary.EverEarned(purse))
            std::cout << ' ' << NameOf(purse);
    std::cout << "; what opens\n";
}

// Prints the end of a row: the purses, and the features that opened from the first of these days to the last.
void ShowPursesAndOpenings(const Diary& diary, int first, int last) {
    for (Purse purse : Purses)
        if (const Diary::Account& account = diary.days[last - 1].Of(purse); diary.EverEarned(purse))
            std::printf(" %7.2g %7.2g", account.earned, account.held);
    for (const Diary::Opening& opening : diary.openings)
        if (opening.OnDay() >= first && opening.OnDay() <= last && opening.kind == Diary::Opening::Feature)
            std::cout << ' ' << opening.name;
    std::cout << '\n';
}

void ShowDay(const Diary& diary, int day) {
    const Diary::Page& page = diary.days[day - 1];
    std::printf("%3d %5.0f %8.2g %7.0f %5s %6.0f %6.0f %8.0f", day, page.level, page.power, page.partnerLevel,
                Percent(page.partnerShare).c_str(), page.hearts, page.bosses, page.fights);
    ShowPursesAndOpenings(diary, day, day);
}

int Play(const Sheets& sheets, const Numbers& given) {
    Played played(sheets, given);
    const Diary& diary = played.simulation.diary;
    std::cout << "day level    power partner share hearts bosses   fights";
    ShowPurseNames(diary);
    for (int day = 1; day <= std::ssize(diary.days); day++)
        ShowDay(diary, day);
    for (int level : {2, 10, 20, 30, 40, 50})
        if (diary.levels.contains(level))
            std::cout << "level " << level << " after " << TimeText(diary.levels.at(level).time) << '\n';
    return Pronounce(Judge(diary, sheets));
}

int Draw(const Sheets& sheets, const Numbers& given) {
    std::cout << Chart(Played(sheets, given).simulation.diary);
    return 0;
}

int LeaveHomes(const Sheets& sheets, const Numbers& given) {
    Played played(sheets, {1});
    for (int day : given.empty() ? std::set{Month} : std::set(given.begin(), given.end())) {
        played.Play(day - static_cast<int>(played.simulation.diary.days.size()));
        std::string home = "day-" + numbers::Text(day);
        played.player.SaveTo(home);
        std::cout << home << ": level " << played.simulation.role.level << '\n';
    }
    return 0;
}

int Late(const Sheets& sheets, const Numbers& seed) {
    constexpr int daysARow = 10;
    Played played(sheets, FirstDayOf(seed));
    played.PlayToTheEnd();
    const Diary& diary = played.simulation.diary;
    std::cout << "day level   power hearts  bosses   tower   dream stages";
    ShowPurseNames(diary);
    for (int day = 2 * Month; day <= std::ssize(diary.days); day += daysARow) {
        const Diary::Page& page = diary.days[day - 1];
        std::printf("%3d %5.0f %7.2g %6.0f %7.2g %7.2g %7.0f %6s", day, page.level, page.power, page.hearts,
                    page.bosses, page.towerFloor, page.dreamFloor, Percent(page.immortalStages).c_str());
        ShowPursesAndOpenings(diary, day - daysARow + 1, day);
    }
    return Pronounce(JudgeLate(diary, sheets));
}

void ShowFirstClear(Player& role, const Map& map) {
    std::printf("%5.0f %5.0f %8s %12s  %s\n", map.level, role.level, Percent(ClearChance(role, map)).c_str(),
                Percent(ClearChance(*WithoutUpgrades(role), map)).c_str(), map.nickName.c_str());
}

// Tries each copy and boss on the evening of the day on which the player has reached its level.
int Firsts(const Sheets& sheets, const Numbers& seed) {
    constexpr int first = 50, last = 130, step = 10;
    Played played(sheets, FirstDayOf(seed));
    std::cout << "  map    he upgraded not upgraded\n";
    for (int level = first; level <= last; level += step) {
        while (played.simulation.role.level < static_cast<float>(level))
            played.Play(1);
        for (int type : {MapType::Copy, MapType::BOSS})
            ShowFirstClear(played.simulation.role, *MapFor(static_cast<float>(level), type));
    }
    return 0;
}

// The value with two significant digits and no exponent.
std::string Rounded(double value) {
    int zeros = std::max(static_cast<int>(std::log10(std::max(value, 1.))) - 1, 0);
    return numbers::Fixed(value / std::pow(10, zeros), 0) + std::string(zeros, '0');
}

// Prints the rows of balance/role.tsv. A player grows in leaps, which come later for others, so each row is a share of
// his average over the levels before.
int WriteRole(const Sheets& sheets, const Numbers& seed) {
    constexpr double share = 0.6;
    constexpr int furthestBack = 10; // levels
    Played played(sheets, FirstDayOf(seed));
    played.PlayToTheEnd();
    const auto& levels = played.simulation.diary.levels;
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
        Odds odds = OddsAgainst(role, id, UsualRounds);
        auto monster = LoadConfig::instance->GetMonster(id);
        std::cout << "    " << monster->nickName << (monster->boss ? "[BOSS]" : "") << ": wins " << Percent(odds.wins)
                  << ", " << numbers::Fixed(odds.rounds, 1) << " blows, keeps " << Percent(odds.life) << " life\n";
    }
}

int Levels(const Sheets& sheets, const Numbers& given) {
    for (int level : LevelsOr(given)) {
        Simulation simulation(sheets);
        MakeOrdinary(simulation, level);
        Player& role = simulation.role;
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
        Simulation simulation(sheets);
        MakeOrdinary(simulation, level);
        auto own = MapFor(simulation.role.level, MapType::NormalLevel);
        for (const auto& map : {MapFor(own->level - 1, MapType::NormalLevel), own}) {
            if (!map)
                continue;
            IdleFights run = SimulateIdleFights(simulation.role, *map);
            std::printf("%5d %4.0f %12s %11.0f %7s %13s\n", level, map->level,
                        run.loss > 0 ? numbers::Fixed(1 / run.loss, 0).c_str() : "never", run.fights,
                        Percent(run.ChanceToLastItsEnergy()).c_str(), Percent(run.ChanceToLastHalfAnHour()).c_str());
        }
    }
    return 0;
}

const std::map<std::string, int (*)(const Sheets&, const Numbers&)> Commands{
    {"play", Play},      {"chart", Draw},    {"late", Late},     {"homes", LeaveHomes},
    {"role", WriteRole}, {"firsts", Firsts}, {"levels", Levels}, {"hang", Hang}};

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
        // The immortal realm and the dreams read their tables as resources, which would be those of the last build.
        Sheets sheets(arguments[2]);
        TemporaryFolder texts;
        sheets.Write(texts.path);
        Resources::AddFolder(texts.path);
        return Commands.at(arguments[1])(sheets, given);
    } catch (const std::exception& error) {
        std::cerr << "error: " << error.what() << '\n';
        return 2;
    }
}
