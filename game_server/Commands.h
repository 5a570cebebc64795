#pragma once
#include "game_server/ServerState.h"

// Carries out a command of those who run the server. The answer is one line, which begins with "refused: " when
// nothing was done.
std::string CarryOut(ServerState& server, const std::string& line);
