#pragma once
#include "model/Enums.h"
#include <array>
#include <string>
#include <string_view>

// The levels at which a role without a sect is asked to choose one.
inline constexpr std::array SectLevels{10, 20, 30, 40, 50};

// The name of a sect: "少林"; "无门派" for what is no sect.
std::string SectName(Art sect);
// Whether a sect may not use a skill: only two sects may use 即死魔法, though it is no sect's own.
bool IsKeptFrom(Art sect, std::string_view skill);
