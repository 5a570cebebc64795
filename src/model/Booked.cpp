/*
 * Predicts the count that the bag really moves, by asking Knapsack::Moved for stacks that already
 * exist.
 */
#include "model/Booked.h"
#include "engine/Numbers.h"
#include "model/Player.h"

double Booked(const Player& role, std::string_view item, double count) {
    return role.bag.FindItem(item) ? Charged(count) : count;
}

double Charged(double count) {
    return Knapsack::Moved(numbers::ToInt(count));
}
