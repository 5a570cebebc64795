#pragma once
#include "server/OwnServer.h"
#include "tools/load/Crowd.h"

// Its memory, by a name of /proc/…/status: "VmRSS:" is what it holds, "VmHWM:" what it held at most.
int MegabytesOf(const OwnServer& server, const std::string& kind);

// Returns his token. A shared record is lent only to an address that has a player.
std::string LogInAsNewPlayer(Crowd& crowd, int address);

// Tries what a stranger can do to a server whose guild has members, and prints how each ended. False when one worked.
bool Attack(OwnServer& server, int port);
