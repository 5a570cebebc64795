#pragma once
#include "engine/DateTime.h"
#include <filesystem>

class OwnServer;

// Has so many other players, each with a game of his own in that folder, spend the days since last Friday on the
// server: they rank, join the guild, fight every boss, form teams and raids, and enter the melee and the contest.
// The server's clock is left on the morning of that day. Throws when one of their games fails.
void Populate(OwnServer& server, const std::filesystem::path& folder, int players, DateTime day);

// The role, a member of the guild, leads it from now on.
void TakeOverGuild();
