#pragma once
#include "model/Enums.h"
#include <array>

class BasePlayer;
class Item;

// A gem's id is "90", its kind in two digits and its level in three: 9006005.
inline constexpr int GemKinds = 25;
inline constexpr int FirstSpar = 18, LastSpar = 22; // kinds that no monster and no plain raw stone holds
inline constexpr float GemType = 3;                 // an item's bigtype

// The holes belong to the slot, not to the piece that is worn there.
inline constexpr int SlotsWithHoles = 12, HolesASlot = 4, AllHoles = SlotsWithHoles * HolesASlot;

// The catalogue's, or none.
const Item* FindGem(int kind, int level);
int GemKind(const Item& gem);
int GemLevel(const Item& gem);

void SetIntoHole(Item& hole, const Item& gem);

// A gem for every hole, slot by slot; none where the catalogue lacks it.
using GemSet = std::array<const Item*, AllHoles>;
// The set that suits a sect: the village head's gift, and the presets.
GemSet SectGems(Art sect, int level);
// In place of whatever the holes held.
void InlaySectGems(BasePlayer& role, int level);
