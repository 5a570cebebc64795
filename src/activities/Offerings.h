#pragma once
#include "model/Active.h"
#include "model/Currency.h"
#include <array>
#include <optional>

class Player;

// An offering to the god of wealth: nine stakes, each made once and in order. The god always gives back more.
struct Offering {
    static constexpr int Tiers = 9;

    Currency currency;
    int Active::*tier; // the field with the role's next tier, from 1
    std::array<double, Tiers> stakes;
};
extern const Offering IngotOffering, GoldOffering;

// The role's next tier; none when it has made all the offerings.
std::optional<int> NextTier(const Player& role, const Offering& offering);
double StakeOf(const Offering& offering, int tier);
double HighestReturn(const Offering& offering, int tier); // the most that the god can give back
std::string AmountText(const Offering& offering, double amount);

struct OfferingResult {
    double amount;
    std::string words;
};
// Makes the role's next offering and saves. If that isn't possible, tells the player why and returns none.
std::optional<OfferingResult> MakeOffering(Player& role, const Offering& offering);
