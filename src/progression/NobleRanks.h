#pragma once
#include "model/Nobility.h"
#include "model/Player.h"

// How noble ranks are bought: the role gives all it has of one currency, and its rank follows from all that it has ever
// given of it.
namespace nobility {

enum class Track { Gold = 1, Ingots, MagicCoins };

std::string_view NameOf(Track track);
std::string_view GetNobilityNick(int rank);
int RankOf(const Player& role, Track track);

// Amounts of gold are counted in whole 京, those of the other currencies one by one.
double Threshold(Track track, int rank); // what the total given must exceed
std::string AmountText(Track track, double amount);
struct Progress {
    double made, span;
};
Progress ProgressOf(const Player& role, Track track); // towards the next rank

// How much the role could give, ingot notes included. Here, gold is counted one by one, though only whole 京 are taken.
double InvestableAmount(const Player& role, Track track);
// Asks the player whether to give it all, or tells him the least amount that is accepted.
void AskToInvest(Player& role, Track track);
void Invest(Player& role, Track track);

}
