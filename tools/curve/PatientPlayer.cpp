/*
 * Plays whole days by switching between time away, which is credited in one go, and sittings,
 * which are filled with chores and fights. The simulation's clock is shared by all habits: fights
 * move it forward, and Sit and StayAway make up the rest. Purses are booked after each chore,
 * since income and expense between two bookings would cancel out in the diary.
 */
#include "PatientPlayer.h"
#include "Home.h"
#include "activities/TimeAway.h"
#include "tools/curve/habits/Chores.h"

namespace {

// When he sits down, in hours after seven in the evening (when the role was made), and for how long.
struct Sitting {
    double hour, minutes;
};
// Has to be in order of time, because StayAway does nothing for a gap that is zero or negative.
constexpr Sitting Sittings[] = {{0, 60}, {3, 20}, {13, 15}, {17.5, 20}};

constexpr int LevelsBetweenTending = 5; // while he sits
constexpr int AwayExp = 157, AwayEnergy = 139;

}

void PatientPlayer::PlayDay() {
    double evening = simulation.now;
    for (auto [hour, minutes] : Sittings) {
        // Counted from the day's start, so a sitting that runs over shortens the next gap and
        // doesn't shift the whole day. The first one ends after an hour and the next begins at
        // hour 3, which leaves two hours away.
        StayAway(evening + hour * Hour - simulation.now);
        Sit(minutes * Minute);
    }
    simulation.diary.TurnPage();
    StayAway(evening + Day - simulation.now);
}

void PatientPlayer::SaveTo(const std::filesystem::path& home) {
    companion.PackBag();
    WriteHome(home, simulation.role, guild.Record());
}

void PatientPlayer::StayAway(double seconds) {
    if (seconds <= 0)
        return;
    LoadConfig::instance->LoadSkill(simulation.role, false); // as each start does; it lifts the hearts' limit
    // Worked out before the experience is added, so the whole absence is paid at the level he left
    // with.
    TimeAway earned = EarnedAway(simulation.role, seconds);
    simulation.now += seconds;
    simulation.role.AddExp(earned.exp, AwayExp);
    simulation.role.AddEnergy(earned.energy, AwayEnergy);
}

void PatientPlayer::Sit(double seconds) {
    Diary& diary = simulation.diary;
    double end = simulation.now + seconds, before = diary.experience;
    for (auto chore : {chores::SignInAndClaim, chores::Gather, chores::Unpack, chores::SweepCards, chores::Wish,
                       chores::TradeFood, chores::MakeHighGems, chores::SellSurplus, chores::BuyRanks}) {
        chore(simulation);
        diary.BookPurses();
    }
    guild.Shop();
    diary.BookPurses();
    meals.SitDown();
    companion.Visit(seconds);
    Tend();
    while (simulation.now < end && fighting.Earn()) {
        diary.BookPurses();
        growing.Cultivate();
        // Tended at level 100, he stops for it again at 105.
        if (simulation.role.level >= tendedAt + LevelsBetweenTending)
            Tend();
    }
    Tend();
    // When Earn gives up early, the rest of the sitting passes idly; when the last fight ran over,
    // the clock isn't turned back.
    simulation.now = std::max(simulation.now, end);
    // Scaled to an hour: 600 experience in 20 minutes is noted as 1800.
    diary.sittings.push_back({static_cast<int>(simulation.role.level), (diary.experience - before) * Hour / seconds,
                              EarnedAway(simulation.role, Hour).exp * simulation.role.speExp});
}

// Does all that is done between the fights on normal levels.
void PatientPlayer::Tend() {
    // Taken at the start, so levels gained during the chores below count towards the next five.
    tendedAt = simulation.role.level;
    for (auto chore : {chores::SignInAndClaim, chores::Unpack, chores::VisitMarkets, chores::Shop, chores::Forge,
                       chores::SetGems, chores::ClimbTower, chores::Ascend, chores::FeedPets}) {
        chore(simulation);
        simulation.diary.BookPurses();
    }
    guild.Visit();
    events.Visit();
    growing.Tend();
    fighting.SpendDailyEntries();
    growing.Cultivate();
}
