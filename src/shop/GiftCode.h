#pragma once
#include "engine/DateTime.h"
#include "engine/Record.h"

class Player;

// A gift that the makers hand out by its code.
class CDK {
    RECORD(CDK)
    FIELD(int, gold); // only kept for older lists
    FIELD(int, gem);  // only kept for older lists
    FIELD(std::string, cdk);
    FIELD(std::string, id);       // whose it is; Everybody for all
    FIELD(std::string, cdkValue); // "6001394-20+6001339-5": ids of items or products, and how many
    FIELD(std::string, time);     // when it ends
    FIELD(int, rmb);              // only kept for older lists

    static constexpr auto Everybody = "666666";
};

// All codes; a shared record that the game only reads.
class CDKList {
    RECORD(CDKList)
    FIELD(std::vector<CDK>, list);
};

// Gives all goods of that code to the role, and only once. False when it can't have them; the player has been told why.
bool ParseCDK(Player& role, const CDKList& codes, const std::string& code, DateTime now);
