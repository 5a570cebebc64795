#pragma once
#include "model/Enums.h"
#include <array>
#include <string>
#include <string_view>

// On reaching these a role without a sect is asked to choose one.
inline constexpr std::array SectLevels{10, 20, 30, 40, 50};

// "少林"; "无门派" for what is no sect.
std::string SectName(Art sect);
// 即死魔法 is no sect's own, but only two of them may use it.
bool IsKeptFrom(Art sect, std::string_view skill);
