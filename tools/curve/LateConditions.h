#pragma once
#include "tools/curve/Conditions.h"

// What makes the year after level 255 worth playing.

Verdict DoorsComeEvenly(const Diary& diary);
Verdict NoLongWall(const Diary& diary);
Verdict ImmortalRealmKeepsPace(const Diary& diary);
Verdict LateFeaturesAreReached(const Diary& diary);
Verdict NumbersStayInRange(const Diary& diary);

// All of them, and those of the first months that hold for a whole life.
std::vector<Verdict> JudgeLate(const Diary& diary, const Sheets& sheets);
