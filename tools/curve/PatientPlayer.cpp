#include "PatientPlayer.h"
#include "Home.h"
#include "activities/TimeAway.h"
#include "tools/curve/habits/Chores.h"

namespace {

// Hours after the role was made, one evening at seven, and for how long.
struct Sitting {
    double hour, minutes;
};
constexpr Sitting Sittings[] = {{0, 60}, {3, 20}, {13, 15}, {17.5, 20}};

constexpr int LevelsBetweenTending = 5; // while he sits
constexpr int AwayExp = 157, AwayEnergy = 139;

}

void PatientPlayer::PlayDay() {
    double evening = life.now;
    for (auto [hour, minutes] : Sittings) {
        StayAway(evening + hour * Hour - life.now);
        Sit(minutes * Minute);
    }
    life.diary.TurnPage();
    StayAway(evening + Day - life.now);
}

void PatientPlayer::Leave(const std::filesystem::path& home) {
    companion.PackBag();
    WriteHome(home, life.role, guild.Record());
}

void PatientPlayer::StayAway(double seconds) {
    if (seconds <= 0)
        return;
    LoadConfig::instance->LoadSkill(life.role, false); // as each start does; it lifts the hearts' limit
    TimeAway earned = EarnedAway(life.role, seconds);
    life.now += seconds;
    life.role.AddExp(earned.exp, AwayExp);
    life.role.AddEnergy(earned.energy, AwayEnergy);
}

void PatientPlayer::Sit(double seconds) {
    Diary& diary = life.diary;
    double end = life.now + seconds, before = diary.experience;
    for (auto chore : {chores::KeepDays, chores::Gather, chores::Unpack, chores::SweepCards, chores::Wish,
                       chores::TradeFood, chores::MakeHighGems, chores::SellSurplus, chores::BuyRanks}) {
        chore(life);
        diary.Count();
    }
    guild.Shop();
    diary.Count();
    meals.SitDown();
    companion.Visit(seconds);
    Tend();
    while (life.now < end && fighting.Earn()) {
        diary.Count();
        growing.Cultivate();
        if (life.role.level >= tendedAt + LevelsBetweenTending)
            Tend();
    }
    Tend();
    life.now = std::max(life.now, end);
    diary.sittings.push_back({static_cast<int>(life.role.level), (diary.experience - before) * Hour / seconds,
                              EarnedAway(life.role, Hour).exp * life.role.speExp});
}

// All that is done between the fights on normal levels.
void PatientPlayer::Tend() {
    tendedAt = life.role.level;
    for (auto chore : {chores::KeepDays, chores::Unpack, chores::VisitMarkets, chores::Shop, chores::Forge,
                       chores::SetGems, chores::ClimbTower, chores::Ascend, chores::FeedPets}) {
        chore(life);
        life.diary.Count();
    }
    guild.Visit();
    events.Visit();
    growing.Tend();
    fighting.Rounds();
    growing.Cultivate();
}
