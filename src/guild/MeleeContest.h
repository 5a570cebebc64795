#pragma once
#include "guild/ZhaTianBang.h"

// Fights the week's melee out and leaves its result in place of the entrants. There is no chance in it: every game
// comes to the same. False, and nothing changed, when it has been held already or nobody has entered.
bool HoldContest(ZhaTianBang& melee);
