#pragma once
#include "battle/FightView.h"

class Map;
class Monster;
class Player;

// What the fight view is told of those who fight, and of where.

FightView::Side RoleSide(const Player& role);
FightView::Side EnemySide(const Monster& monster);
// The sprite of whatever has that name: the character that says what it is.
std::string PortraitOf(std::string_view name);

std::string LandOf(const Map& map);
// For a place that isn't a map: its sky is read from its name.
std::string LandOf(std::string_view place);
