#pragma once
#include "model/Guarded.h"

// The kinds of maps, which are also the lists of the fight panel. "Copy" are the dungeons (副本), called copies
// everywhere; "Fam" are the secret realms.
struct MapType {
    static constexpr int NormalLevel = 1, Copy = 2, Fam = 3, BOSS = 4;
};

// A map of the game: where to fight, against whom, how often a day.
class Map {
    RECORD(Map)

    FIELD(std::string, id);
    FIELD(std::string, nickName, "新手村");
    FIELD(float, level, 1);        // Level of the map; the fight panel rewrites it for some stages
    FIELD(std::string, monsterID); // The map's monster ids
    FIELD(int, maptype);           // a MapType, or 5 for a battlefield of Xiangyang
    FIELD(std::string, plant);     // "5" marks a battlefield of Xiangyang
    FIELD(std::string, introduce);
    FIELD(bool, clearup);       // only kept for older saves
    FIELD(float, currentIndex); // Current wave, counted from 0
    FIELD(float, maxIndex);     // Last wave, counted from 0
    FIELD(float, limitCount);   // Entries allowed per day
    FIELD(std::string, limCode, "1");

    GUARDED(float, LimitCount, limitCount, limCode)
};
