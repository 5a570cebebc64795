#pragma once
#include "battle/Stages.h"

// The battle of Xiangyang: a role that has beaten a battlefield once turns food into kills there, which earn war merit
// for the shop.
namespace xiangyang {

constexpr double LeastEnergy = 1e9, MostEnergy = 8e10; // of one sweep
constexpr double GoldPerKill = 420, ExpPerKill = 5400, MeritPerKill = 70;

Maps Battlefields();
bool IsBeaten(Player& role, const Map& field);
// The last battlefield that the role has beaten, or none.
std::shared_ptr<Map> SweepTarget(Player& role);
// Puts the battlefields into the list of bosses, until the tables are read again.
void ListAsBosses();

// ---- the sweep

// The stacks of food that a sweep may eat, the plainest first.
std::vector<std::shared_ptr<Item>> Foods(const Player& role);
int EnergyPerKill(const Player& role);
// Eats these foods, in their order, until `energy` is reached, and pays for the kills.
void Sweep(Player& role, const Map& target, const std::vector<std::string>& foods, double energy);

// ---- the shop

struct Ware {
    std::string name;
    double price;
    int count = 1;
    std::string note = {};
    int MMOrpg::*packsLeft = nullptr; // how often a herb can still be bought; null for other wares
};
std::vector<Ware> Wares(const Player& role);
// Whether the role's merit is above the price; just the price isn't enough.
bool CanAfford(const Player& role, const Ware& ware);
// Buys the ware, locks its stack and saves. False when nothing was bought; the player knows why.
bool NewMethod(Player& role, const Ware& ware);

}
