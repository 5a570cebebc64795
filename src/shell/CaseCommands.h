#pragma once

class Driver;
class OwnServer;

// The commands with which a driven game looks into a case and sets one up: role, bag, wear, record and clock. The last
// two need a server of the game's own.
void AddCaseCommands(Driver& driver, OwnServer* server);
