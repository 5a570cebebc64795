#pragma once
#include "guild/Gang.h"
#include <span>

// A donation is counted in units of 10^12 gold, each of which earns 10,000 contribution.
struct Donation {
    int units;

    double Gold() const { return units * 1e12; }
    double Contribution() const { return units * 1e4; }
};

// One of the six buttons; it gives more for a stronger role.
struct DonationStep {
    std::string_view button;
    int usual, larger;
    float levelAbove; // for the larger amount

    Donation For(const Player& role) const;
    std::string Lock(const Player& role) const; // why the role can't choose it, or ""
};
std::span<const DonationStep> DonationSteps();

// Each says why not, or "".
std::string MayDonateToday(const Player& role);
std::string MayDonate(const Player& role, const Gang& gang, Donation donation);

// The guild's side, once a day for each member. Returns why not, or "".
std::string CreditDonation(Gang& gang, const Player& role, Donation donation, DateTime now);
// The role's side, when the server has taken the guild's.
void ReDuceGOld(Player& role, Donation donation);
