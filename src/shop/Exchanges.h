#pragma once
#include <string>
#include <vector>

class Player;

// A merchant who takes one material of the bag for goods, in batches.
struct Exchange {
    struct Good {
        const char* name;
        int price; // of one
    };
    const char *title, *material;
    int leastMaterial;               // he comes when the role has that much of the material
    float priceRisePerRebirth;       // as a share
    std::vector<Good> early, always; // the early ones end at level 350, except for `cardB`
};
extern const Exchange StoneShop, SuperBook;

// One line of a merchant's list.
struct Swap {
    std::string good;
    int batch;
    double price; // of the batch
};

// How many the button for 1, 10, 100, 1000 or 10000 buys: for a role of high level some mean far more.
int BatchOf(const Player& role, int button);
bool HasLargeBatches(const Player& role);
std::vector<Swap> SwapsOf(const Player& role, const Exchange& exchange, int batch);

// Whether the price is within the limit for one exchange, whatever the role has; if not, the player hears it.
bool CheckPriceLimit(const Swap& swap);
// Whether this is the fastest scroll, which is sold one at a time and three in a role's life.
bool IsRationed(const Swap& swap);
// Makes the exchange and saves. False when nothing changed; the player knows why.
bool MakeSwap(Player& role, const Exchange& exchange, Swap swap);
