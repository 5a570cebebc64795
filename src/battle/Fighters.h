#pragma once
#include "battle/FightView.h"

class Map;
class Monster;
class Player;

// What the fight view shows of fighters and places.

FightView::Side RoleSide(const Player& role);
FightView::Side EnemySide(const Monster& monster);
// The portrait of whatever has that name: a single Chinese character that tells what it is.
std::string PortraitOf(std::string_view name);

std::string LandOf(const Map& map);
// The landscape of a place that isn't a map. Its sky is chosen by the place's name.
std::string LandOf(std::string_view place);
