#pragma once
#include "partner/Partner.h"

// The partner's equipment: where it is worn, how it is made and how it grows.
namespace partner {

inline constexpr int BestQuality = 5, MostStars = 6;

// What the pieces of a slot are for: attack, defence or life.
struct SlotGroup {
    const char* name;
    float Equipment2::*base;
    float Equipment2::*affix;
};
inline constexpr SlotGroup AttackGroup{"攻击", &Equipment2::baseAttack, &Equipment2::attack},
    DefenceGroup{"防御", &Equipment2::baseDefence, &Equipment2::defence},
    LifeGroup{"生命", &Equipment2::baseHP, &Equipment2::maxHp};

struct Slot {
    const char* area;
    const char* mark; // drawn in the cells of its pieces, and in its own while it is empty
    const SlotGroup* group;
    // Set only for the eight slots whose pieces drop:
    int selector = 0;    // one above the lowest roll that gives this slot
    float factor = 0;    // of the base value
    int skillChance = 0; // in per cent, that a piece has skill damage
};
// All slots, in the order of the partner's worn pieces, enhancements and sockets.
inline constexpr Slot Slots[] = {
    {"长剑", "剑", &AttackGroup, 2849, 2},
    {"战盔", "盔", &DefenceGroup, 8856, 1.61F},
    {"项链", "链", &AttackGroup, 7710, 1.61F, 30},
    {"铠甲", "甲", &LifeGroup, 1426, 2},
    {"戒指", "戒", &AttackGroup, 6564, 1.61F, 30},
    {"短裤", "裤", &DefenceGroup, 2, 2},
    {"玉佩", "玉", &LifeGroup, 5418, 1.61F, 100},
    {"战靴", "靴", &DefenceGroup, 4272, 1.61F},
    {"坐骑", "马", &LifeGroup},
    {"时装", "衣", &DefenceGroup},
    {"暗器", "弩", &AttackGroup},
    {"法宝", "宝", &AttackGroup},
};
inline constexpr std::size_t HiddenWeaponSlot = 10, TreasureSlot = 11;

// The index in Slots of the slot that the piece is for; none for the record of an empty slot.
std::optional<std::size_t> SlotOf(const Equipment2& piece);
// The combat power of the piece alone, by which pieces are compared.
float GetCE(const Equipment2& piece);

// Makes a new piece of that drop level; null past the table's end. Quality and slot are rolled, unless `selector` is a
// slot's: then the piece is for that slot, in the best quality.
Piece CreatEquipment(Partner& p, const std::string& made, int level, int selector = 0);
// Gives the piece its next star and the improvement that comes with it. Nothing is paid here.
void AddStar(Partner& p, Equipment2& piece);

// Makes the treasure as the partner first gets it.
Piece CreatArtifact(Partner& p);
// The price of the treasure's next level, in crystals; none at its last level.
std::optional<int> TreasureCost(const Partner& p);
void RaiseTreasure(Partner& p);

// All that the player can read about a piece: with its gems when it is worn, otherwise compared with the worn one.
std::string ShowEquipment(const Partner& p, const Equipment2& piece);

}
