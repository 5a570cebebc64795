/*
 * Links better immortal skills to the ones they replace, so that checks accept either form.
 */
#include "model/ImmortalSkills.h"
#include "model/Player.h"
#include <algorithm>

std::optional<std::string_view> ForerunnerOf(std::string_view immortalSkill) {
    if (immortalSkill == "仙法·真天罚")
        return "仙法·天罚";
    if (immortalSkill == "仙法·圣疗术")
        return "仙法·治疗术";
    return std::nullopt;
}

bool KnowsImmortalSkill(const Player& role, std::string_view skill) {
    // Knowing 仙法·真天罚 also counts as knowing 仙法·天罚, but not the other way round.
    return std::ranges::any_of(role.mo->skillList, [skill](const auto& known) {
        return known->nickName == skill || ForerunnerOf(known->nickName) == skill;
    });
}
