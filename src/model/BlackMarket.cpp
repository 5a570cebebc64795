/*
 * Derives the weekly purchases from the role's paid score, and from them the cap and its text.
 */
#include "model/BlackMarket.h"
#include "engine/Numbers.h"
#include "model/Player.h"
#include <algorithm>

int BlackMarketRefill(const Player& role) {
    constexpr double ScoreOfOneMore = 400'000, Least = 30, Most = 50;
    double score = role.Vipscore2();
    // A score of 4,000,000 gives 30 + 10 = 40, and from 8,000,000 on it stays at 50.
    return numbers::ToInt(score > ScoreOfOneMore ? std::min(Least + score / ScoreOfOneMore, Most) : Least);
}

int BlackMarketCap(const Player& role) {
    // The least refill of 30 gives 49.5, cut to 49.
    return numbers::ToInt(static_cast<float>(BlackMarketRefill(role)) * 1.65F);
}

std::string GetNumShift(const Player& role) {
    return numbers::Text(BlackMarketCap(role)) + "次";
}
