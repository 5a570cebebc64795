#pragma once
#include "model/Player.h"

// Frames around the portrait. Each unlocks when one of the role's counters is high enough, and counts whether it is
// worn or not.
namespace frames {

inline constexpr int First = 800'001, Count = 60;
inline constexpr int PointsEach = 10'000;

// What the frame's counter must reach; 0 for an id that is no frame.
int GetStand(int id);
std::string_view GroupOf(int id); // what is counted, in a few words
// As labels, "25次" or "1.25兆": what the frame asks, and where its counter stands.
std::string Asked(int id);
std::string Reached(const Player& role, int id);
bool Earned(const Player& role, int id);
bool Unlocked(const Player& role, int id);
std::string ConditionOf(const Player& role, int id);

// A press on the frame: asks whether to wear it or to unlock it, or tells what it takes.
void Offer(Player& role, int id);

}
