#pragma once
#include "shell/Panel.h"
#include <cstdint>

class Driver;
class Item2;
class OwnServer;

// The partner's bag, which the shell can't see for itself.
class PartnerBag : public Panel {
public:
    virtual std::string List() = 0; // one line per thing
    virtual std::int64_t Count(const Item2& item) = 0;
    virtual void SetCount(const Item2& item, std::int64_t count) = 0;
};

// Adds the commands with which a driven game looks into a case and sets one up: role, bag, wear, record and clock. The
// last two need a server of the game's own.
void AddCaseCommands(Driver& driver, OwnServer* server);
