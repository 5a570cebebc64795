/*
 * Judges a diary after the simulation, without changing it: each condition returns a Verdict that
 * collects figures and faults. Three of them walk along the stretches that LateWays cuts between
 * one door and the next, and PageAt finds the daily page that belongs to a time. JudgeLate puts
 * these verdicts in one list with two from the general conditions. The diary must hold at least
 * one day, since the last page is used as a fallback.
 */
#include "LateConditions.h"
#include "engine/Numbers.h"
#include "model/Gates.h"
#include <algorithm>

using numbers::Fixed;
using numbers::Text;

namespace {

constexpr int LastDoor = 699;

// Limits for the days from one door to the next, and for their ratio to the days that the door before took.
constexpr double FewestDaysToADoor = 20, MostDaysToADoor = 45;
constexpr double LeastGrowth = 0.85, MostGrowth = 1.25;

constexpr double LongestWait = 7, LongestLull = 14; // days

// Limits for the share of the immortal realm's stages that the player wins from one door to the next.
constexpr double LeastStageShare = 0.02, MostStageShare = 0.2;

// The levels between which the player should first reach each late feature. The last secret realm is made for level
// 430.
constexpr struct {
    // Compared with the names in the diary letter for letter, so a feature noted under another
    // spelling counts as never reached.
    const char* opening;
    int from, to;
} Features[] = {{"鸿蒙初地", 370, 449},
                {"仙界副本", gates::ImmortalCopies, 499},
                {"世界BOSS上榜", 299, 499},
                {"帮派最大捐献", 299, 499}};

double End(const Diary& diary) {
    return static_cast<double>(diary.days.size()) * Day;
}

const Diary::Page& PageAt(const Diary& diary, double time) {
    // A time at the very end of the diary would point one past the last page: with 300 pages it
    // gives index 300, which is cut to 299.
    return diary.days[std::min(static_cast<std::size_t>(time / Day), diary.days.size() - 1)];
}

// The time from passing one door to passing the next, or to the diary's end when the player hasn't passed that yet.
struct Way {
    int door;
    double from, to;

    double Days() const { return (to - from) / Day; }
};

std::vector<Way> LateWays(const Diary& diary) {
    std::vector<Way> ways;
    // The map is sorted by level, so the doors come in order. `from` also moves on past the mortal
    // doors that aren't kept, so the first late way starts when the last of those was passed and
    // not at the role's birth.
    for (double from = 0; const auto& [level, door] : diary.doors) {
        // A door that is still shut is measured up to the diary's end, so a player who is stuck
        // shows up as a way that grows too long.
        double to = door.passed > 0 ? door.passed : End(diary);
        if (level > LastMortalLevel)
            ways.push_back({level, from, to});
        from = to;
    }
    return ways;
}

}

Verdict DoorsComeEvenly(const Diary& diary) {
    Verdict verdict{"every door is passed, each 20 to 45 days after the one before, and about as far as that was"};
    for (double before = 0; const Way& way : LateWays(diary)) {
        // The first way has none before it and counts as even. After a way of 30 days, one of 36
        // gives 1.2 and holds, while one of 39 gives 1.3 and is a fault, although both lie between
        // 20 and 45 days.
        double growth = before > 0 ? way.Days() / before : 1;
        verdict.Note(way.Days() >= FewestDaysToADoor && way.Days() <= MostDaysToADoor && growth >= LeastGrowth &&
                         growth <= MostGrowth,
                     Text(way.door) + " on day " + Fixed(way.to / Day + 1, 1) + ", after " + Fixed(way.Days(), 1));
        before = way.Days();
    }
    // The ways cover just the doors that the diary knows, so a player who never came to the last
    // one needs this check of his own. `contains` goes first because `at` throws for a missing
    // door.
    if (!diary.doors.contains(LastDoor) || diary.doors.at(LastDoor).passed == 0)
        verdict.faults.push_back("he gets no further than level " + Text(diary.days.back().level));
    return verdict;
}

Verdict NoLongWall(const Diary& diary) {
    Verdict verdict{"he stands before no door for more than a week, and something new opens every fortnight"};
    for (const Way& way : LateWays(diary)) {
        const Diary::Door& door = diary.doors.at(way.door);
        // Waits of less than a day aren't mentioned. Longer ones are noted, and count against him
        // from more than seven days on.
        if (double waited = way.to - door.reached; waited >= Day)
            verdict.Note(waited <= LongestWait * Day, Text(way.door) + ": " + TimeText(waited) + Lacked(door));
    }
    double lull = 0, lullEnds = 0, last = 0;
    // Measures from the opening before, or from the role's birth for the first, so the openings
    // have to be in order of time.
    auto opens = [&](double time) {
        if (time - last > lull)
            lull = time - last, lullEnds = time;
        last = time;
    };
    for (const Diary::Opening& opening : diary.openings)
        opens(opening.time);
    // Closes the last gap. With openings after 2 and 12 days and a diary of 30 days, the gaps are
    // 2, 10 and 18 days, and the last of them breaks the limit.
    opens(End(diary));
    verdict.Note(lull <= LongestLull * Day,
                 "nothing new for " + TimeText(lull) + " at most, until day " + Fixed(lullEnds / Day + 1, 0));
    return verdict;
}

Verdict ImmortalRealmKeepsPace(const Diary& diary) {
    Verdict verdict{"between two doors he wins a fiftieth to a fifth of the immortal realm's stages"};
    std::string shares;
    for (const Way& way : LateWays(diary)) {
        // Compares the pages of the days on which the way began and ended: from 0.12 to 0.25 he
        // has won 13% of the stages.
        double won = PageAt(diary, way.to).immortalStages - PageAt(diary, way.from).immortalStages;
        shares += " " + Fixed(100 * won, 0) + "%";
        if (won < LeastStageShare || won > MostStageShare)
            verdict.faults.push_back(Fixed(100 * won, 1) + "% on the way to " + Text(way.door));
    }
    verdict.figures.push_back("door by door:" + shares);
    return verdict;
}

Verdict LateFeaturesAreReached(const Diary& diary) {
    Verdict verdict{"the last secret realm, the immortal copies, the city boss and the largest donation come in time"};
    for (auto [name, from, to] : Features) {
        auto first = std::ranges::find(diary.openings, name, &Diary::Opening::name);
        if (first == diary.openings.end()) {
            // `name` is a plain character pointer, so one side of the sum has to be a std::string.
            verdict.faults.push_back(name + std::string(": never"));
            continue;
        }
        // The level comes from that day's page, so it can differ from the one he had at the moment
        // of the opening.
        double level = PageAt(diary, first->time).level;
        verdict.Note(level >= from && level <= to, name + (": day " + Text(first->OnDay())) + ", level " + Text(level));
    }
    return verdict;
}

Verdict NumbersStayInRange(const Diary& diary) {
    Verdict verdict{"none of his numbers turns negative or infinite, or runs up against its limit"};
    // The diary has done the checking already, so each entry is a fault and an empty map passes.
    for (const auto& [name, day] : diary.spoilt)
        verdict.faults.push_back(name + " on day " + Text(day));
    return verdict;
}

std::vector<Verdict> JudgeLate(const Diary& diary, const Sheets& sheets) {
    return {DoorsComeEvenly(diary),        NoLongWall(diary),
            PursesHaveTheirUse(diary),     MonstersFitHisGrowth(diary, sheets),
            ImmortalRealmKeepsPace(diary), LateFeaturesAreReached(diary),
            NumbersStayInRange(diary)};
}
