#pragma once
#include "model/Active.h"
#include "model/Currency.h"
#include <array>
#include <optional>

class Player;

// An offering to the god of wealth: nine stakes, each made once and in their order. He always gives back more.
struct Offering {
    static constexpr int Tiers = 9;

    Currency currency;
    int Active::*tier; // the next one, from 1
    std::array<double, Tiers> stakes;
};
extern const Offering IngotOffering, GoldOffering;

// The role's next tier; none when it has made them all.
std::optional<int> NextTier(const Player& role, const Offering& offering);
double StakeOf(const Offering& offering, int tier);
double MostOf(const Offering& offering, int tier); // that can come back
std::string AmountText(const Offering& offering, double amount);

struct Returned {
    double amount;
    std::string words;
};
// Makes the next offering and saves. None when the role can't; the player has been told why.
std::optional<Returned> MakeOffering(Player& role, const Offering& offering);
