#pragma once
#include <string_view>

class Player;

// What the role can pay with, or be paid in, besides the things in its bag. A Trade takes and gives them.
enum class Currency {
    Ingots,       // 元宝
    Gold,         // 金币
    MagicCoins,   // 魔币
    SpiritStones, // 灵石
    GemPoints,    // 宝石积分
    WarMerit,     // 战功
    Contribution, // 贡献, to the guild
    Honour,       // 荣誉值
    Souls,        // 魂魄: monsters killed, and what a month card pays
    DemonCores,   // 魔核: bosses killed, and what a month card pays
    Energy,       // 精力
    Experience,   // 经验; stays last: a Trade pays in this order, and a level that it brings may save the game
};

std::string_view NameOf(Currency currency);
// How much of a currency the role has.
double Balance(const Player& role, Currency currency);
// Changes the balance by the currency's own rules: a gain of gold, magic coins or experience gets the role's bonus, and
// what has a ceiling stops there. It doesn't check whether there is enough.
void AddToBalance(Player& role, Currency currency, double amount, int source);
