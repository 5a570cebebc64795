#pragma once
#include "engine/Record.h"
#include <array>

// An entrant of the weekly melee, as he was when he entered.
class SanGuoPerson {
    RECORD(SanGuoPerson)

    FIELD(std::string, id);
    FIELD(int, level);
    FIELD(int, area);
    FIELD(float, ce); // his power, which alone decides a bout
    FIELD(std::string, nick);
    FIELD(int, score);
    FIELD(std::string, gang); // his faction
};
using Entrants = std::vector<SanGuoPerson>;

// One of the melee's three factions.
class SanGuo {
    RECORD(SanGuo)

    FIELD(Entrants, numberlist);
    FIELD(std::string, sortType,
          "rand"); // the order they fight in: ce_up, ce_down, level_up, level_down, or as they came

    double Power() const;
};

// The weekly melee, which all players of all areas share.
class ZhaTianBang {
    RECORD(ZhaTianBang)

    FIELD(Entrants, first); // entrants of the last melee, by the places of their factions
    FIELD(Entrants, second);
    FIELD(Entrants, third);
    FIELD(SanGuo, zha); // entrants of the next melee, by faction
    FIELD(SanGuo, yun);
    FIELD(SanGuo, tang);
    FIELD(bool, error);                        // closed for maintenance
    FIELD(int, num, -1);                       // number of melees held, minus one
    FIELD(std::vector<std::string>, FirstStr); // the factions' names by their places, one entry per melee
    FIELD(std::vector<std::string>, SecondStr);
    FIELD(std::vector<std::string>, ThirdStr);
    FIELD(bool, alreadyReset); // nobody has entered since the last result
    FIELD(int, round);         // number of the last melee's bouts, plus one
    FIELD(std::string, pk);    // the last melee's log

    std::size_t CountEntrants() const;
    bool WasHeld() const { return !FirstStr.empty() && !SecondStr.empty() && !ThirdStr.empty(); }
    // The factions' names by their places in the last melee; in their usual order where the record has none.
    std::array<std::string, 3> Places() const;
    std::array<const Entrants*, 3> Placed() const { return {&first, &second, &third}; }
};

struct Faction {
    SanGuo ZhaTianBang::*members;
    const char *name, *color, *leader;
};
inline constexpr std::array<Faction, 3> Factions{{{&ZhaTianBang::zha, "炸天帮", "red", "帮主"},
                                                  {&ZhaTianBang::yun, "云岚宗", "#ee0099", "宗主"},
                                                  {&ZhaTianBang::tang, "唐门", "green", "门主"}}};
