#pragma once
#include "game_server/Holdings.h"

// Carries out a command of those who run the server. The answer is one line, which begins with "refused: " when
// nothing was done.
std::string CarryOut(Holdings& server, const std::string& line);
