#pragma once
#include "tools/curve/Diary.h"
#include "tools/curve/Sheets.h"

// The level from which a player's strength is compared. Most of those below pass in minutes, before he has found much
// to wear.
inline constexpr int FirstComparedLevel = 60;
inline constexpr int LastMortalLevel = 255;

// How a player's diary meets a condition that makes the game worth playing: `faults` are the lines that speak against
// it, `figures` the others.
struct Verdict {
    std::string condition;
    std::vector<std::string> figures = {}, faults = {};

    bool Holds() const { return faults.empty(); }
    void Note(bool holds, std::string line) { (holds ? figures : faults).push_back(std::move(line)); }
};

// The conditions that make a month worth playing.
Verdict SomethingNewOpens(const Diary& diary);
Verdict DoorsOpenInTheirDay(const Diary& diary);
Verdict PursesHaveTheirUse(const Diary& diary);
Verdict PlayingPaysMore(const Diary& diary);
Verdict GuildCanBeGivenTo(const Diary& diary);
Verdict MonstersFitHisGrowth(const Diary& diary, const Sheets& sheets);
Verdict HeTakesPartInAll(const Diary& diary);

std::vector<Verdict> Judge(const Diary& diary, const Sheets& sheets); // by all of these conditions

std::string TimeText(double seconds);
std::string Lacked(const Diary::Door& door); // ", lacks … for …" for each thing that was missing there
