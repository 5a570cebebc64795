#pragma once

class BasePlayer;

inline constexpr int HeartCount = 9;

// Updates the copies of the hearts' skills in the five active slots. Call it after changing a skill's level or name.
void RefreshActiveSkills(BasePlayer& role);
