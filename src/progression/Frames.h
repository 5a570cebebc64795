#pragma once
#include "model/Player.h"

// Frames around the portrait. Each can be unlocked when one of the role's counters is high enough. Once unlocked, it
// gives its bonus whether it is worn or not.
namespace frames {

inline constexpr int FirstId = 800'001, Count = 60;
inline constexpr int PointsPerFrame = 10'000;

// What the frame's counter must reach; 0 for an id that is no frame.
int GetStand(int id);
std::string_view GroupName(int id); // what is counted, in a few words
// What the frame requires, and what its counter has reached, as short labels: "25次" or "1.25兆".
std::string RequirementLabel(int id);
std::string ProgressLabel(const Player& role, int id);
bool IsEarned(const Player& role, int id);
bool IsUnlocked(const Player& role, int id);
// What the frame requires and what its counter has reached, in a full sentence.
std::string ConditionOf(const Player& role, int id);

// Answers a press on the frame: asks whether to wear it or to unlock it, or tells what unlocking takes.
void Offer(Player& role, int id);

}
