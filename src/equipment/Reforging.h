#pragma once
#include "equipment/WornPieces.h"
#include <optional>

// Reforging makes a worn piece anew, with the same stars but other affixes. All else that was done to it is lost.

inline constexpr auto ReforgeStone = "重铸石";
inline constexpr int MostReforgeTries = 501;

using Affix = float BaseItem::*;

// An affix that the settings let a player ask for. The toggles 0 to 4 and 7 to 11 are for the elements, which no piece
// has.
struct ReforgeCriterion {
    int toggle;
    const char* label;
    Affix affix;
};
inline constexpr ReforgeCriterion ReforgeCriteria[] = {
    {5, "攻击", &BaseItem::attack2},    {6, "命中", &BaseItem::hitRate},       {12, "防御", &BaseItem::defence2},
    {13, "闪避", &BaseItem::dodge},     {14, "力量", &BaseItem::strongPoint},  {15, "体力", &BaseItem::healthPoint},
    {16, "身法", &BaseItem::bodyPoint}, {17, "耐力", &BaseItem::staminaPoint}, {18, "所有", &BaseItem::allPoint},
    {19, "暴击", &BaseItem::crit},      {20, "生命", &BaseItem::maxHp2}};

struct ReforgeOrder {
    int tries = 1; // each costs a stone
    // Reforging stops at the first piece that has all of these affixes, as far as its slot can have them.
    std::optional<std::vector<Affix>> wanted = {};
};

// Why this piece can't be reforged, or "".
std::string ReforgeRefusal(const Equipment& piece);
// The question to the player before reforging, with a warning when there is something to lose.
std::string ReforgeQuestion(const Equipment& piece, int tries);
// Reforges the worn piece, wears the last one made, and saves. If refused, tells the player why and returns null.
Piece Reforge(const Piece& old, const ReforgeOrder& order);
