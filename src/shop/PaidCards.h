#pragma once
#include "engine/DateTime.h"
#include "model/Rewards.h"

class BasePlayer;
class LogSetting;
class Player;

// A month card as it is sold.
struct PaidCard {
    std::string name, product;
    std::string LogSetting::*paid, LogSetting::*end; // each sign-in moves the first a day towards the second
    bool BasePlayer::*owned;                         // true until the sign-in that finds it used up
    int LogSetting::*bought;                         // cards bought while one was running; every 30th sign-in resets it
    Rewards daily;                                   // what it promises
    std::string bonus;
};
extern const PaidCard GoldCard, DiamondCard;

// "12天", or "无" without one, for the role's page and the VIP book.
std::string TimeLeft(const Player& role, const PaidCard& card, DateTime now);
std::string CardQuestion(const PaidCard& card);
// Buys a month card. False when it is refused; the player knows why.
bool BuyCard(Player& role, const PaidCard& card, DateTime now);
