#pragma once
#include "model/Player.h"

// Which skills go into the role's slots: those of its hearts into the five active ones, those of the immortal realm
// into the five of the second row.
namespace skills {

inline constexpr int Slots = 5;

// Entry 0 to 35 of the list: four skills a heart, in the order of the hearts.
Skill& Entry(Player& role, int entry);
// The sect that keeps the entry to its disciples; none when it is everybody's.
std::optional<Art> SectOf(int entry);
// Whether the list lets the role look at it for a slot: those of its sect always, others once they are learned.
bool Offered(Player& role, int entry);
bool IsPassive(const Skill& skill);

// Whether the skill may go into an active slot. Says each thing that speaks against it.
bool MayEquip(const Player& role, const Skill& skill);
// Each is false, after a tip, when the slot stays as it was.
bool SelectSkill(Player& role, int slot, const Skill& skill);
bool SelectExtraSkill(Player& role, int slot, const Skill& skill);

}
