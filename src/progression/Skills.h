#pragma once
#include "model/Player.h"

// Which skills go into the role's slots: those of its hearts into the five active ones, those of the immortal realm
// into the five of the second row.
namespace skills {

inline constexpr int Slots = 5;

// Entry 0 to 35 of the list: four skills a heart, in the order of the hearts.
Skill& Entry(Player& role, int entry);
// The sect whose disciples alone can use the entry; none when it is no sect's own.
std::optional<Art> SectOf(int entry);
// Whether the role can open the entry in the list: its own sect's always, another sect's never, the others once they
// are learned.
bool IsOffered(Player& role, int entry);
bool IsPassive(const Skill& skill);

// Whether the skill may go into an active slot. Tells the player every reason against it, except that it is passive.
bool MayEquip(const Player& role, const Skill& skill);
// Put the skill into a slot, of the active ones or of the second row. Return false, after telling the player, when the
// slot stays as it was.
bool SelectSkill(Player& role, int slot, const Skill& skill);
bool SelectExtraSkill(Player& role, int slot, const Skill& skill);

}
