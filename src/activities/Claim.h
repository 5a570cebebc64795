#pragma once
#include "model/Player.h"
#include "model/Rewards.h"
#include <functional>

// One card on an activity's page in its present state: goods that can be claimed once for each `key`.
struct Claim {
    std::string title;
    // The part before the first '_' names the gift in the toast. Only a key with a WeekSuffix is ever forgotten.
    std::string key;
    Rewards rewards;
    std::string refusal = {}; // why the role hasn't earned it; "" when it has
    std::string lack = {};    // the refusal in a word, for the card

    std::vector<std::string> BaseRole::*ledger = &BaseRole::active; // where the key is kept once it is claimed
    std::string thanks = {};                                        // shown in a dialog, in place of the toasts
    std::function<void(Player&)> also = {};                         // what claiming does besides giving the goods
    int card = 0; // the number of its fixed card, from 1; with 0 it gets the next card
};

struct ClaimPage {
    std::string standing; // how far the role has come, in a line
    std::vector<Claim> claims;
    std::string allTaken = "已经领取所有奖励";
    // Whether the cards are dealt anew after each claim, since the page lists only the lowest of many claims.
    bool redealsAfterClaim = false;
};

bool IsTaken(const Player& role, const Claim& claim);
bool IsDue(const Player& role, const Claim& claim); // earned and not taken
// Returns the first `most` claims that the role hasn't taken yet, for a page that lists only those.
std::vector<Claim> Untaken(const Player& role, std::vector<Claim> claims, std::size_t most);

// Gives the role the claim's goods, keeps the key and saves. If that isn't possible, tells the player why, changes
// nothing and returns false.
bool AddActiveProp(Player& role, const Claim& claim);
