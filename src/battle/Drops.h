#pragma once
#include "engine/Random.h"
#include "model/Map.h"
#include "model/Monster.h"
#include "model/Player.h"

// What beaten monsters leave behind, and how it reaches the role.

struct Drop {
    std::string id;
    int chance; // per 1,000,000
};
std::vector<Drop> DropsOf(const Monster& monster);

// The same by the names a player looks for: things alike share one, such as 食物, and the chance that
// one of them at least falls.
struct NamedDrop {
    std::string name;
    int chance;
};
std::vector<NamedDrop> NamedDropsOf(const Monster& monster);

// Shows and pays what the monster of a played fight leaves, and counts the kill.
void GetReward(Player& role, const Monster& monster, const Map& map, Random::Source& dice = Random::Dice());

// What a sweep has gathered so far. Most kinds of drops are few, their number isn't: they are handed out at the end.
class Gathered {
public:
    // One more kill. Food and equipment are paid at once.
    void Kill(Player& role, const Monster& monster, const std::vector<Drop>& drops, const Map& map,
              Random::Source& dice = Random::Dice());
    void HandOut(Player& role, const Map& map) const;

private:
    struct Heap {
        const Item* item;
        int count;
    };
    std::vector<Heap> heaps; // in the order of their first piece
    int thrownAway = 0;      // pieces of equipment
};

// What so many kills leave on average, without a draw for each. Equipment turns into cloth.
void PayExpectedDrops(Player& role, const Monster& monster, const Map& map, int kills);

// Whether the role may still take a found food today. Says yes by counting its energy.
bool CheckFood(Player& role, const Item& food, int count);
