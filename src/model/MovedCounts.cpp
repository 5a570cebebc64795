/*
 * Predicts real bag movements through Knapsack::MovedCount; adding to an existing stack follows
 * the same rule as taking out.
 */
#include "model/MovedCounts.h"
#include "engine/Numbers.h"
#include "model/Player.h"

double AddedCount(const Player& role, std::string_view item, double count) {
    return role.bag.FindItem(item) ? TakenCount(count) : count;
}

double TakenCount(double count) {
    return Knapsack::MovedCount(numbers::ToInt(count));
}
