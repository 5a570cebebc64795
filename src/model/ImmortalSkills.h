#pragma once
#include <optional>
#include <string_view>

class Player;

// The skill from which a better immortal skill grows, and whose place it takes.
std::optional<std::string_view> ForerunnerOf(std::string_view immortalSkill);
// A skill is known in its better form too.
bool KnowsImmortalSkill(const Player& role, std::string_view skill);
