/*
 * Looks up a sect's name and the skills barred to it, without state.
 */
#include "model/Sects.h"
#include "engine/Strings.h"

std::string SectName(Art sect) {
    constexpr const char* names[] = {"少林", "星宿", "天山", "明教", "慕容", "丐帮"};
    // The value indexes the array, so the enum's order must match it.
    return sect >= Art::ShaoLin && sect <= Art::GaiBang ? names[static_cast<int>(sect)] : "无门派";
}

bool IsKeptFrom(Art sect, std::string_view skill) {
    return Contains(skill, "即死魔法") && sect != Art::MuRong && sect != Art::ShaoLin;
}
