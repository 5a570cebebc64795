#pragma once

class PetInfo;
class Player;

// The experience that the commander's next level takes.
float GetPetInfo(const PetInfo& commander);
bool CanLevelUP(const PetInfo& commander);
// One level at most, however much experience there is.
void LevelUP(PetInfo& commander);

// Opens the raw stones of the bag and feeds its gems and the gem points; for a high VIP the divine essence too. What is
// locked stays. Returns of how many kinds it was given some.
int FeedCommander(Player& role);
