#pragma once
#include "tools/curve/Conditions.h"

// The conditions that make the year after level 255 worth playing.

Verdict DoorsComeEvenly(const Diary& diary);
Verdict NoLongWall(const Diary& diary);
Verdict ImmortalRealmKeepsPace(const Diary& diary);
Verdict LateFeaturesAreReached(const Diary& diary);
Verdict NumbersStayInRange(const Diary& diary);

// Judges by all of these, and by those conditions of the first months that apply to a player's whole life.
std::vector<Verdict> JudgeLate(const Diary& diary, const Sheets& sheets);
