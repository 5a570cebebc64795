#pragma once
#include "model/Equipment.h"
#include <string_view>

class Player;

// What the first accessory of a kind costs, and what makes it.
struct AccessoryExchange {
    std::string_view material;
    int price;
    Equipment::Place place;
    const char* accessory;
    void (Player::*make)(int level);
    int source;
};
// The exchange for the fashion, the mount or the hidden weapon.
const AccessoryExchange& ExchangeOf(Equipment::Place place);

// Exchanges the material for the first accessory it makes: 龙血石 for a mount, 龙鳞 for a fashion, 绿松石 for a hidden
// weapon. Nothing happens while the role wears one, or the bag holds too little.
void ExchangeForAccessory(std::string_view material);

// How much material it takes to raise an accessory from that level.
int AccessoryPrice(float level);
inline constexpr float limitlv = 2e9F; // the highest level of an accessory
// How many of each orb the magic weapon's next star costs. From its tenth "+" on all stars cost the same.
int StarPrice(const Player& role);
inline constexpr int FlatStarsFrom = 10, FlatStarPrice = 900;
