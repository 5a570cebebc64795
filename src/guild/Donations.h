#pragma once
#include "guild/Gang.h"
#include <span>

// A donation is counted in units of 10^12 gold, each of which earns 10,000 contribution.
struct Donation {
    int units;

    double Gold() const { return units * 1e12; }
    double Contribution() const { return units * 1e4; }
};

// One of the six donation buttons. A stronger role donates a larger amount with it; with the last button, only a role
// with `cardB` does.
struct DonationStep {
    std::string_view button;
    int usual, larger;
    float levelAbove; // for the larger amount

    Donation For(const Player& role) const;
    std::string Refusal(const Player& role) const; // why the role can't choose it, or ""
};
std::span<const DonationStep> DonationSteps();

// These return why the role can't donate, or "".
std::string DonateTodayRefusal(const Player& role);
std::string DonateRefusal(const Player& role, const Gang& gang, Donation donation);

// Books the donation in the guild, once a day for each member. Returns why not, or "".
std::string CreditDonation(Gang& gang, const Player& role, Donation donation, DateTime now);
// Makes the role pay for the donation, once the server has accepted it in the guild.
void ReDuceGOld(Player& role, Donation donation);
