#pragma once
#include "guild/ZhaTianBang.h"

// Somebody has entered, and the result isn't there yet.
bool ContestDue(const ZhaTianBang& melee);
// Fights the week's melee out and leaves its result in place of the entrants. There is no chance in it: every game
// comes to the same. False, and nothing changed, when none is due.
bool HoldContest(ZhaTianBang& melee);
