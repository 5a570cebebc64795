#pragma once
#include <optional>
#include <string_view>

class Player;

// The skill that a better immortal skill grows from and replaces; none for other skills.
std::optional<std::string_view> ForerunnerOf(std::string_view immortalSkill);
// Whether the role knows an immortal skill, be it in its better form.
bool KnowsImmortalSkill(const Player& role, std::string_view skill);
