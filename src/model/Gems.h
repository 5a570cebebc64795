#pragma once
#include "model/Enums.h"
#include <array>

class BasePlayer;
class Item;

// A gem's id is "90", its kind in two digits and its level in three: 9006005.
inline constexpr int GemKinds = 25;
inline constexpr int FirstSpar = 18, LastSpar = 22; // kinds that neither monsters nor plain raw stones yield
inline constexpr float GemBigType = 3;              // the bigtype of gems

// The holes belong to the slot, not to the piece that is worn there.
inline constexpr int SlotsWithHoles = 12, HolesPerSlot = 4, AllHoles = SlotsWithHoles * HolesPerSlot;

// The catalogue's gem of that kind and level; null when there is none.
const Item* FindGem(int kind, int level);
int GemKind(const Item& gem);
int GemLevel(const Item& gem);

void SetIntoHole(Item& hole, const Item& gem);

// A gem for every hole, slot by slot; null where the catalogue has none.
using GemSet = std::array<const Item*, AllHoles>;
// The gems that suit a sect, for the village head's gift and for the presets.
GemSet SectGems(Art sect, int level);
// Replaces the gems in the role's holes with those that suit its sect.
void InlaySectGems(BasePlayer& role, int level);
