#pragma once
#include "server/OwnServer.h"
#include "tools/load/Crowd.h"

// Tries what a stranger can do to a server whose guild has members, and prints how each ended. False when one worked.
bool Attack(OwnServer& server, int port);
