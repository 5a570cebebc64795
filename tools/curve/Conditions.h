#pragma once
#include "tools/curve/Diary.h"
#include "tools/curve/Sheets.h"

// The levels below pass in minutes, before he has found much to wear.
inline constexpr int FirstComparedLevel = 60;
inline constexpr int LastMortalLevel = 255;

// What makes a month worth playing, measured in a player's diary.
struct Verdict {
    std::string condition;
    std::vector<std::string> figures = {}, faults = {};

    bool Holds() const { return faults.empty(); }
    void Note(bool holds, std::string line) { (holds ? figures : faults).push_back(std::move(line)); }
};

Verdict SomethingNewOpens(const Diary& diary);
Verdict DoorsOpenInTheirDay(const Diary& diary);
Verdict PursesHaveTheirUse(const Diary& diary);
Verdict PlayingPaysMore(const Diary& diary);
Verdict GuildCanBeGivenTo(const Diary& diary);
Verdict MonstersFitHisGrowth(const Diary& diary, const Sheets& sheets);

std::vector<Verdict> Judge(const Diary& diary, const Sheets& sheets); // all of them

std::string TimeText(double seconds);
std::string Lacked(const Diary::Door& door); // ", lacks … for …" of each thing
