#pragma once
#include "battle/Stages.h"

// The battle of Xiangyang: who has beaten a battlefield once turns food into kills there, and buys with the war merit.
namespace xiangyang {

constexpr double LeastEnergy = 1e9, MostEnergy = 8e10; // of one sweep
constexpr double GoldAKill = 420, ExpAKill = 5400, MeritAKill = 70;

Maps Battlefields();
bool IsBeaten(Player& role, const Map& field);
// The last of them that the role has beaten, or none.
std::shared_ptr<Map> SweepTarget(Player& role);
// They stand in the list of bosses from then on, until the tables are read again.
void ListAsBosses();

// ---- the sweep

// The stacks that may be eaten, the plainest first.
std::vector<std::shared_ptr<Item>> Foods(const Player& role);
int EnergyAKill(const Player& role);
// Eats these foods, in their order, until that much energy is reached.
void Sweep(Player& role, const Map& target, const std::vector<std::string>& foods, double energy);

// ---- the shop

struct Ware {
    std::string name;
    double price;
    int count = 1;
    std::string note = {};
    int MMOrpg::*packsLeft = nullptr; // of a herb
};
std::vector<Ware> Wares(const Player& role);
// The merit must be above the price.
bool CanAfford(const Player& role, const Ware& ware);
// Buys it, locks its stack and saves. False when nothing was bought; the player knows why.
bool NewMethod(Player& role, const Ware& ware);

}
