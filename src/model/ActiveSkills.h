#pragma once

class BasePlayer;

inline constexpr int HeartCount = 9;

// The five active slots hold copies of the hearts' skills. Whoever changes such a skill's level or name lets the copies
// follow.
void RefreshActiveSkills(BasePlayer& role);
