#pragma once
#include "model/Guarded.h"

// A map of the game: where to fight, against whom, how often a day.
class Map {
    RECORD(Map)

    FIELD(std::string, id);
    FIELD(std::string, nickName, "新手村");
    FIELD(float, level, 1);        // Level of the map; the fight panel rewrites it for some stages
    FIELD(std::string, monsterID); // The map's monster ids
    FIELD(int, maptype);           // 1 normal level, 2 copy, 3 secret realm (the tab "Fam"), 4 boss
    FIELD(std::string, plant);     // Gathering text of the map
    FIELD(std::string, introduce);
    FIELD(bool, clearup);
    FIELD(float, currentIndex); // Current wave
    FIELD(float, maxIndex);     // Number of waves
    FIELD(float, limitCount);   // Entries allowed per day
    FIELD(std::string, limCode, "1");

    GUARDED(float, LimitCount, limitCount, limCode)
};
