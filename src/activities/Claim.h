#pragma once
#include "model/Player.h"
#include "model/Rewards.h"
#include <functional>

// One card of an activity's page, as things stand: goods that are had once for its key.
struct Claim {
    std::string title;
    std::string key; // what stands before its first '_' is its name in the toast
    Rewards rewards;
    std::string refusal = {}; // why the role hasn't earned it; "" when it has
    std::string lack = {};    // the same in a word, for the card

    std::vector<std::string> BaseRole::*ledger = &BaseRole::active; // where the key is kept
    std::string thanks = {};                                        // a dialog in the place of the toasts
    std::function<void(Player&)> also = {};                         // what comes beside the goods
    int card = 0; // from 1, where it always has the same one; else it takes the next
};

struct ClaimPage {
    std::string standing; // how far the role has come, in a line
    std::vector<Claim> claims;
    std::string allTaken = "已经领取所有奖励";
    bool movesUp = false; // it lists the lowest of a longer ladder: after each claim the cards are dealt anew
};

bool Taken(const Player& role, const Claim& claim);
bool Due(const Player& role, const Claim& claim); // earned and not taken
// For a page that lists only what is still to be had: so many of those, from the first.
std::vector<Claim> Untaken(const Player& role, std::vector<Claim> claims, std::size_t most);

// Pays it, keeps its key and saves; or tells the player why not, and changes nothing.
bool AddActiveProp(Player& role, const Claim& claim);
