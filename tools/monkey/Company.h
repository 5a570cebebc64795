#pragma once
#include "engine/DateTime.h"
#include <filesystem>

class OwnServer;

// The longest that the server takes, and only a changed game sends. It may be cut, but must not push anything aside.
inline constexpr auto OverlongName = "一二三四五六七八九十百千万亿兆京垓秭穰沟涧";

// Those that the others write, by account and area.
inline constexpr const char* RecordsOfCompany[] = {"VuzuZodurud2 1",    "OVERLOAD2 0",      "27084361Y5Vale8 1",
                                                   "30218894Y702148 1", "DeifyRank 7",      "TEAMCOPY 3",
                                                   "SanGUO 7",          "PoMieACC1000 222", "FYZB0001 222"};

// Has so many other players, each with a game of his own in that folder, spend the days since last Friday on the
// server: they rank, join the guild, fight every boss, form teams and raids, and enter the melee and the contest.
// The server's clock is left on the morning of that day. Throws when one of their games fails.
void Populate(OwnServer& server, const std::filesystem::path& folder, int players, DateTime day);

// The role, a member of the guild, leads it from now on.
void TakeOverGuild();
