#pragma once
#include "equipment/Price.h"
#include "model/ItemNames.h"

// The cornucopia buys the experience, gold and heart scrolls that a role with full hearts has no use for, and pays in
// the artifacts' fragments.

inline constexpr double ExperienceAFragment = 3e13, GoldAFragment = 1e13;

struct FragmentOffer {
    double bought = 0;        // fragments for experience and gold
    double scrolls = 0;       // and one for each of these
    bool keepsLocked = false; // there are scrolls, but their lock holds

    double Fragments() const { return bought + scrolls; }
    // "消耗\n6.0兆经验\n…"
    std::string Costs() const;
};

bool CornucopiaOpen();
// For all that the role has now; one scroll stays.
FragmentOffer OfferFragments();
// Only the trade. False when it was refused; the player knows why.
bool BuyFragments(const FragmentOffer& offer);

// Names the offer and asks. With the trade come the chores of a late role's day, all at once: packs, score cards, card
// sweeps, food and the quick upgrade. They need the main scene.
void ExChangeEXPGOLD();
