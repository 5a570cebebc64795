#include "battle/Fighters.h"
#include "engine/Numbers.h"
#include "model/Map.h"
#include "model/Monster.h"
#include "model/Player.h"

namespace {
std::string Level(float level) {
    return "Lv." + numbers::Text(numbers::ToLong(level)) + " ";
}
}

FightView::Side RoleSide(const Player& role) {
    return {Level(role.level) + role.nickName + "[" + role.artstr + "]", role.maxHp2,
            (role.sex ? "icon/Boy/" : "icon/Girl/") + numbers::Text(role.iconpath)};
}

FightView::Side EnemySide(const Monster& monster) {
    return {Level(monster.level) + monster.nickName + (monster.boss ? "[BOSS]" : ""), monster.maxHp2,
            PortraitOf(monster.nickName)};
}

std::string PortraitOf(std::string_view) {
    return "Brush/妖";
}

std::string LandOf(const Map& map) {
    return LandOf(map.nickName);
}

std::string LandOf(std::string_view place) {
    return "Land/mountain/" + std::string(place);
}
