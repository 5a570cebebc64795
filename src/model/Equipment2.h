#pragma once
#include "engine/Record.h"

// One piece of the partner's equipment. A default-constructed one is an empty slot.
class Equipment2 {
    RECORD(Equipment2)

    FIELD(std::string, id, "0");
    FIELD(float, ce);         // combat power
    FIELD(std::string, area); // the name of its slot
    FIELD(int, level);        // the partner needs this level, less `lvReduce`, to wear it
    FIELD(std::string, nick);
    FIELD(float, baseAttack); // the base values grow with the slot's enhancement
    FIELD(float, baseDefence);
    FIELD(float, baseHP);
    FIELD(float, attack); // affixes, which don't grow with the enhancement
    FIELD(float, defence);
    FIELD(float, maxHp);
    FIELD(float, attackPoint);  // 力量
    FIELD(float, defencePoint); // 耐力
    FIELD(float, hpPoint);      // 体力
    FIELD(float, allPoint);
    FIELD(float, finalHit); // a fraction, as are reduce, expMore and skillHit
    FIELD(float, reduce);
    FIELD(float, expMore);
    FIELD(int, lvReduce);
    FIELD(float, baseAttPow); // only kept for older saves
    FIELD(float, skillHit);
    FIELD(float, pojia);           // armour break
    FIELD(int, price);             // only kept for older saves
    FIELD(int, quality);           // 1 to 5
    FIELD(std::string, introduce); // only kept for older saves
    FIELD(bool, lockItem);         // kept from selling and clearing
    FIELD(bool, collcetion);       // only kept for older saves
    FIELD(std::string, made);      // where it came from
    FIELD(std::string, icon);
    FIELD(int, star); // 0 to 6

    bool operator==(const Equipment2&) const = default;
};
