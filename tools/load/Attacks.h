#pragma once
#include "server/OwnServer.h"
#include "tools/load/Crowd.h"

// The server's memory in megabytes, by its name in /proc/…/status: "VmRSS:" is what it uses now, "VmHWM:" the most it
// has used.
int MegabytesOf(const OwnServer& server, const std::string& kind);

// Registers a player at that address, and returns his token. The server lends shared records only to addresses that
// have a player.
std::string LogInAsNewPlayer(Crowd& crowd, int address);

// Tries what a stranger can do to a server whose guild has members, and prints how each try ended. Returns false when
// one of them worked.
bool Attack(OwnServer& server, int port);
