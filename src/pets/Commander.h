#pragma once
#include <string>

class PetInfo;
class Player;

// The experience that the commander's next level takes.
float GetPetInfo(const PetInfo& commander);
bool CanLevelUP(const PetInfo& commander);
// Raises the commander by a level if the experience allows it, and never by more than one.
void LevelUP(PetInfo& commander);

// What a meal would take now besides gems and raw stones, or "".
std::string MealBesidesGems(const Player& role);
// Opens the bag's plain raw stones of levels 5 to 9, and feeds the commander with its gems and the gem points; for a
// high VIP with the divine essence too. What is locked stays. Returns how many kinds were fed.
int FeedCommander(Player& role);
