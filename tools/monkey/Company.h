#pragma once
#include "engine/DateTime.h"
#include <filesystem>

class OwnServer;

// The longest name that the server accepts; only a modified game sends it. Screens may cut it off, but it must push
// nothing aside.
inline constexpr auto OverlongName = "一二三四五六七八九十百千万亿兆京垓秭穰沟涧";

// The shared records that the other players write, by account and area.
inline constexpr const char* RecordsOfCompany[] = {"VuzuZodurud2 1",    "OVERLOAD2 0",      "27084361Y5Vale8 1",
                                                   "30218894Y702148 1", "DeifyRank 7",      "TEAMCOPY 3",
                                                   "SanGUO 7",          "PoMieACC1000 222", "FYZB0001 222"};

// Lets that many other players, each with a game of his own in that folder, play on the server from the Friday before
// `day` on: they rank, join the guild, fight every boss, form teams and raids, and enter the melee and the contest. The
// server's clock is left on the morning of that day. Throws when one of their games fails.
void Populate(OwnServer& server, const std::filesystem::path& folder, int players, DateTime day);

// Makes the role, a member of the guild, its leader.
void TakeOverGuild();
