#pragma once
#include "model/Player.h"

// Slots that are bought once, with materials of the immortal realm. Each adds its share to one factor of the role.
namespace slots {

struct Track {
    const char* name;
    const char* mark; // its brush character
    std::span<int> (*entries)(XianJieAtt&);
    const char* material;
    int firstPrice, priceStep; // each slot costs `priceStep` more than the one before
    const char* verb;          // what buying one is called
    const char* promise;       // what one gives
    const char* summary;       // what all give, "{}" for the percentage
    float (BasePlayer::*factor)() const;
    int XianJieAtt::*strength = nullptr; // the level of the tracks that can be strengthened without end
    // Describes what the role gets out of the factor. Only for a factor that multiplies another bonus.
    std::string (*describeEffect)(const Player&) = nullptr;
};
extern const Track WarSouls, Attire, Relics, PetAssists;

int Count(Player& role, const Track& track);
bool IsBought(Player& role, const Track& track, int slot);
int PriceOf(const Track& track, int slot);
// How much material the bag must hold to buy the slot: one more than the price.
int NeededFor(const Track& track, int slot);
std::string Summary(const Player& role, const Track& track);
// What the track really gives the role; "" where the summary already says it all.
std::string EffectLabel(const Player& role, const Track& track);

void AskToBuy(Player& role, const Track& track, int slot);
void Buy(Player& role, const Track& track, int slot);

double StrengthPrice(const Player& role, const Track& track);
void Strengthen(Player& role, const Track& track);

}
