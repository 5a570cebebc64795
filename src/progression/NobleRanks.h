#pragma once
#include "model/Nobility.h"
#include "model/Player.h"

// How the ranks are bought: the role gives all it has of one currency, and what it has ever given of it sets its rank.
namespace nobility {

enum class Track { Gold = 1, Ingots, MagicCoins };

std::string_view NameOf(Track track);
std::string_view GetNobilityNick(int rank);
int RankOf(const Player& role, Track track);

// Gold is counted in whole 京, the others one by one.
double Threshold(Track track, int rank); // the total must be above it
std::string AmountText(Track track, double amount);
struct Progress {
    double made, span;
};
Progress ProgressOf(const Player& role, Track track); // within the rank

// What the role could give now, ingot notes included.
double Means(const Player& role, Track track);
// Asks the player, or tells him the least that is taken.
void AskToInvest(Player& role, Track track);
void Invest(Player& role, Track track);

}
