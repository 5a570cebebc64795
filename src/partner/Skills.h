#pragma once
#include "partner/Partner.h"

// The partner strikes with its five skill slots in turn. A skill has the id of the book that teaches it.
namespace partner {

inline constexpr std::size_t SkillSlots = 5;
inline constexpr auto PlainBlow = "0", SwordArt = "62101", Wrath = "62102", Frenzy = "62103";

// The skill's name. The sword art has a different one at every level.
std::string SkillName(const SkillInfo& skill);
std::string GetSkillNick(const SkillInfo& skill); // the name after its level
std::string GetSkillIntroduce(const SkillInfo& skill);
bool Knows(const PlayerCopy& pc, std::string_view skill);
// The id of the material that raises the skill; "" for the plain blow.
std::string MaterialOf(std::string_view skill);

// How much of its material the skill's next level takes; none when the skill can't be raised.
std::optional<int> SkillCost(const SkillInfo& skill);
void RaiseSkill(Partner& p, std::size_t slot);
void SwapSkills(Partner& p, std::size_t slot, std::size_t other);
// Puts a skill into one of the slots. The sword art takes one with the plain blow; the other two replace the weakest
// skill that isn't one of them. Returns false, after telling the player, when there is no slot for it.
bool Learn(Partner& p, const std::string& skill);

}
