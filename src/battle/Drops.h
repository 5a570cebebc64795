#pragma once
#include "model/Map.h"
#include "model/Monster.h"
#include "model/Player.h"

// What beaten monsters leave behind, and how it reaches the role.

struct Drop {
    std::string id;
    int chance; // per 1,000,000
};
std::vector<Drop> DropsOf(const Monster& monster);

// A drop under the name that players look for. Similar items share one, such as 食物, with the chance that at least one
// of them drops.
struct NamedDrop {
    std::string name;
    int chance;
};
std::vector<NamedDrop> NamedDropsOf(const Monster& monster);

// Gives the role what the monster of a played fight leaves, shows it, and counts the kill.
void GetReward(Player& role, const Monster& monster, const Map& map);

// The drops that a sweep has gathered so far. It finds many pieces of few items, so they are counted and handed out at
// the end.
class Gathered {
public:
    // Counts a kill and draws its drops. Food and equipment are given at once.
    void AddKill(Player& role, const Monster& monster, const std::vector<Drop>& drops, const Map& map);
    void HandOut(Player& role, const Map& map) const;

private:
    struct Heap {
        const Item* item;
        int count;
    };
    std::vector<Heap> heaps; // in the order in which the items were first found
    int thrownAway = 0;      // pieces of equipment for which the bag had no room
};

// Gives the role what `kills` kills leave on average, without a draw for each. Equipment turns into cloth.
void PayExpectedDrops(Player& role, const Monster& monster, const Map& map, int kills);

// Whether the role may still take found food today. From level 50 on there is a daily limit, towards which a yes counts
// the food's energy.
bool CheckFood(Player& role, const Item& food, int count);
