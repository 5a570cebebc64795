#include "Conditions.h"
#include "engine/Numbers.h"
#include "model/Gates.h"
#include <algorithm>
#include <ranges>

using numbers::Fixed;
using numbers::Text;

namespace {

constexpr int Week = 7, Fortnight = 14;
constexpr double MostTimesBestUse = 100; // times the purse's best use
constexpr int TooManyShortDays = 3;
constexpr int LastDayToDonate = 45; // day

// How many times as strong as the role in the sheet the player may be. The sheet may describe somebody less diligent,
// but not the player of a different game.
constexpr double LeastLead = 0.75, MostLead = 10;

// Somewhere between these levels the player passes the dreams' 100,000th floor. From there a formula makes them easy up
// to the millionth, and he grows about a hundredfold in ten days. The sheet can't know at which level, so here he is
// compared with all rows up to `LeapSlack` levels away.
constexpr int LeapFrom = 510, LeapTo = 600, LeapSlack = 20;

double Lead(const Strength& his, int level, double Strength::*value, const Sheets& sheets) {
    int slack = level >= LeapFrom && level <= LeapTo ? LeapSlack : 0;
    double weakest = sheets.Ordinary(level - slack).*value, strongest = sheets.Ordinary(level + slack).*value;
    return his.*value / std::min(std::max(his.*value, weakest), strongest);
}

int DaysOf(const Diary& diary) {
    return static_cast<int>(diary.days.size());
}

auto OpenedIn(const Diary& diary, int first, int last) {
    return diary.openings | std::views::filter([=](const Diary::Opening& opening) {
               return opening.OnDay() >= first && opening.OnDay() <= last;
           });
}

bool IsFeature(const Diary::Opening& opening) {
    return opening.kind == Diary::Opening::Feature;
}

// The best use that the player had for the purse in a week: the most that he spent on a day, or the price that he was
// saving up for.
double BestUse(const Diary& diary, Purse purse, int day) {
    double best = 0;
    for (int before = std::max(day - Week + 1, 0); before <= day; before++)
        best = std::max({best, diary.days[before].Of(purse).spent, diary.days[before].Of(purse).aim});
    return best;
}

void JudgePurse(const Diary& diary, Purse purse, Verdict& verdict) {
    double mostHoarded = 0;
    int shortDays = 0, longest = 0, hoardedOn = 0, shortOn = 0;
    for (int day = 0; day < DaysOf(diary); day++) {
        const Diary::Account& account = diary.days[day].Of(purse);
        if (double hoarded = account.held / std::max(BestUse(diary, purse, day), 1.); hoarded > mostHoarded)
            mostHoarded = hoarded, hoardedOn = day + 1;
        shortDays = account.lacked && account.spent == 0 ? shortDays + 1 : 0;
        if (shortDays > longest)
            longest = shortDays, shortOn = day + 1;
    }
    std::string line = NameOf(purse) + ": at most " + Fixed(mostHoarded, 1) + " times its best use (day " +
                       Text(hoardedOn) + "), short for " + Text(longest) + " days" +
                       (longest > 0 ? " (until day " + Text(shortOn) + ")" : "");
    verdict.Note(mostHoarded <= MostTimesBestUse && longest < TooManyShortDays, line);
}

}

std::string TimeText(double seconds) {
    if (seconds < 2 * Minute)
        return Fixed(seconds, 0) + " s";
    if (seconds < 2 * Hour)
        return Fixed(seconds / Minute, 0) + " min";
    return seconds < 2 * Day ? Fixed(seconds / Hour, 1) + " h" : Fixed(seconds / Day, 1) + " days";
}

std::string Lacked(const Diary::Door& door) {
    std::string words;
    for (const auto& [need, until] : door.lacked)
        words += ", lacks " + need + " for " + TimeText(until - door.reached);
    return words;
}

// Counts everything new but normal levels, of which there is one every five levels.
Verdict SomethingNewOpens(const Diary& diary) {
    Verdict verdict{"something new opens every day for two weeks, and every week after"};
    std::string counts;
    for (int first = 1, last = 1; last <= DaysOf(diary); first = last + 1, last += last < Fortnight ? 1 : Week) {
        auto opened = OpenedIn(diary, first, last);
        auto features = std::ranges::count_if(opened, IsFeature);
        counts += (first == Fortnight + 1 ? " | " : " ") + Text(features) + "+" +
                  Text(std::ranges::distance(opened) - features);
        if (opened.empty())
            verdict.faults.push_back("nothing on day " + Text(first) + (last > first ? " to " + Text(last) : ""));
    }
    verdict.figures.push_back("features+places, by day | by week:" + counts);
    return verdict;
}

Verdict DoorsOpenInTheirDay(const Diary& diary) {
    Verdict verdict{"each breakthrough up to level 255 is met within a day"};
    for (const auto& [level, door] : diary.doors) {
        if (level > LastMortalLevel)
            break;
        double waited = (door.passed > 0 ? door.passed : DaysOf(diary) * Day) - door.reached;
        std::string line =
            Text(level) + " on day " + Fixed(door.reached / Day + 1, 1) + ": " +
            (waited < Minute ? "at once" : (door.passed > 0 ? "after " : "still shut after ") + TimeText(waited));
        verdict.Note(waited <= Day, line + Lacked(door));
    }
    return verdict;
}

// A player is short of a currency while he can't pay for something that is open to him, and buys nothing else with it
// either.
Verdict PursesHaveTheirUse(const Diary& diary) {
    Verdict verdict{"no currency grows a hundredfold beyond its best use, and none is short for three days"};
    for (Purse purse : Purses)
        if (purse < Purse::MagicCoins || diary.EverEarned(purse))
            JudgePurse(diary, purse, verdict);
    return verdict;
}

Verdict PlayingPaysMore(const Diary& diary) {
    Verdict verdict{"an hour of play pays at least what an hour away does, up to level 255"};
    std::vector<Diary::Sitting> sittings = diary.sittings;
    std::erase_if(sittings, [](const Diary::Sitting& sitting) { return sitting.level > LastMortalLevel; });
    auto ratio = [](const Diary::Sitting& sitting) { return sitting.played / sitting.away; };
    auto words = [&](const Diary::Sitting& sitting) {
        return Fixed(ratio(sitting), 1) + " times as much at level " + Text(sitting.level);
    };
    std::ranges::sort(sittings, {}, ratio);
    verdict.figures.push_back("of " + Text(std::ssize(sittings)) + " sittings the poorest pays " +
                              words(sittings.front()) + ", the middle one " + words(sittings[sittings.size() / 2]));
    for (const Diary::Sitting& sitting : sittings)
        if (ratio(sitting) < 1)
            verdict.faults.push_back(words(sitting));
    return verdict;
}

Verdict GuildCanBeGivenTo(const Diary& diary) {
    Verdict verdict{"the guild's smallest donation is made by day " + Text(LastDayToDonate)};
    auto first = std::ranges::find(diary.openings, "帮派捐献", &Diary::Opening::name);
    int day = first == diary.openings.end() ? DaysOf(diary) + 1 : first->OnDay();
    verdict.Note(day <= LastDayToDonate, first == diary.openings.end() ? "none yet" : "first on day " + Text(day));
    return verdict;
}

Verdict MonstersFitHisGrowth(const Diary& diary, const Sheets& sheets) {
    Verdict verdict{"he is three quarters to ten times as strong as the role that monsters are measured by"};
    for (auto [name, value] :
         {std::pair{"attack", &Strength::attack}, {"defence", &Strength::defence}, {"life", &Strength::life}}) {
        std::map<double, int> leads; // and their levels
        for (const auto& [level, arrival] : diary.levels)
            if (level >= FirstComparedLevel)
                leads[Lead(arrival.strength, level, value, sheets)] = level;
        if (leads.empty())
            continue;
        auto [least, leastAt] = *leads.begin();
        auto [most, mostAt] = *leads.rbegin();
        verdict.Note(least >= LeastLead && most <= MostLead, name + (": " + Fixed(least, 2)) + " at level " +
                                                                 Text(leastAt) + " to " + Fixed(most, 2) +
                                                                 " at level " + Text(mostAt));
    }
    return verdict;
}

// Finds the habits that a rule silently refuses. Their part of the game would be missing from all figures.
Verdict HeTakesPartInAll(const Diary& diary) {
    constexpr std::pair<const char*, int> parts[] = {
        {"秘境", gates::SecretRealms}, {"伙伴", gates::Partner},       {"雪原战场", gates::Xiangyang},
        {"1级套装", gates::Suits},     {"帮派BOSS", gates::Guild},     {"黄昏", gates::Twilight},
        {"通天塔", gates::Tower},      {"仙界", gates::ImmortalRealm}, {"外城", gates::City}};
    Verdict verdict{"he takes part in each thing within two weeks of its level"};
    for (auto [name, level] : parts) {
        auto arrival = diary.levels.lower_bound(level);
        if (arrival == diary.levels.end())
            continue;
        auto first = std::ranges::find(diary.openings, name, &Diary::Opening::name);
        double taken = first == diary.openings.end() ? DaysOf(diary) * Day : first->time;
        if (taken - arrival->second.time > Fortnight * Day)
            verdict.faults.push_back(name + (": not for " + TimeText(taken - arrival->second.time)));
    }
    return verdict;
}

std::vector<Verdict> Judge(const Diary& diary, const Sheets& sheets) {
    return {SomethingNewOpens(diary), DoorsOpenInTheirDay(diary), PursesHaveTheirUse(diary),
            PlayingPaysMore(diary),   GuildCanBeGivenTo(diary),   MonstersFitHisGrowth(diary, sheets),
            HeTakesPartInAll(diary)};
}
