#pragma once
#include "model/Player.h"

// Spirit infusion (注灵): once for each set of god pieces from 咸鱼 on, when all eight worn pieces have its level.
namespace infusions {

inline constexpr int Tiers = 26, PiecesNeeded = 8;

std::string NameOf(int tier); // the name of the tier's set
int LevelOf(int tier);
int PriceOf(int tier);                         // in spirit stones; the role must have more than that
int CountPieces(const Player& role, int tier); // how many worn pieces have at least the tier's level
bool IsInfused(const Player& role, int tier);
bool CanInfuse(const Player& role, int tier);

void AskToInfuse(Player& role, int tier);
void Infuse(Player& role, int tier);

}
