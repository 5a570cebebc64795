#pragma once
#include "guild/ZhaTianBang.h"

// Whether somebody has entered and the result isn't there yet.
bool IsContestDue(const ZhaTianBang& melee);
// Fights the week's melee out and leaves its result in place of the entrants. Nothing in it is random, so every game
// gets the same result. False, and nothing changed, when none is due.
bool HoldContest(ZhaTianBang& melee);
