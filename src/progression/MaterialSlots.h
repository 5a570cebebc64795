#pragma once
#include "model/Player.h"

// Slots that are bought once, with materials of the immortal realm. Each adds its share to one factor of the role.
namespace slots {

struct Track {
    const char* name;
    const char* mark; // its brush character
    std::span<int> (*entries)(XianJieAtt&);
    const char* material;
    int firstPrice, dearerBy;
    const char* verb;    // what buying one is called
    const char* promise; // what one gives
    const char* summary; // what all give, "{}" for the percentage
    float (BasePlayer::*factor)() const;
    int XianJieAtt::*strength = nullptr; // the level of the tracks that can be strengthened without end
    std::string (*counted)(const Player&) =
        nullptr; // what the role has of it, where the factor only multiplies another
};
extern const Track WarSouls, Attire, Relics, PetAssists;

int Count(Player& role, const Track& track);
bool Bought(Player& role, const Track& track, int slot);
int PriceOf(const Track& track, int slot);
// The bag must hold more than the price.
int NeededFor(const Track& track, int slot);
std::string Summary(const Player& role, const Track& track);
// "" where the summary says it all.
std::string Counted(const Player& role, const Track& track);

void AskToBuy(Player& role, const Track& track, int slot);
void Buy(Player& role, const Track& track, int slot);

double StrengthPrice(const Player& role, const Track& track);
void Strengthen(Player& role, const Track& track);

}
