#pragma once
#include "equipment/Price.h"

// The cornucopia buys the experience, gold and heart scrolls that a role with full hearts has no use for, and pays in
// the artifacts' fragments.

inline constexpr double ExperiencePerFragment = 3e13, GoldPerFragment = 1e13;

struct FragmentOffer {
    double bought = 0;        // fragments for experience and gold
    double scrolls = 0;       // heart scrolls, each for one more fragment
    bool keepsLocked = false; // the scrolls are locked, so they stay

    double Fragments() const { return bought + scrolls; }
    // What the offer takes, such as "消耗\n60.0兆经验\n…"
    std::string Costs() const;
};

bool IsCornucopiaOpen();
// The offer for all that the role has now, except for one scroll, which stays.
FragmentOffer OfferFragments();
// Makes the trade and does nothing else. If refused, tells the player why and returns false.
bool BuyFragments(const FragmentOffer& offer);

// Names the offer, asks, and makes the trade. Then it also does all the daily chores of a late role: packs, score
// cards, card sweeps, food and the quick upgrade. They need the main scene.
void ExChangeEXPGOLD();
