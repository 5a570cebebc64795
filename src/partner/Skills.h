#pragma once
#include "partner/Partner.h"

// The partner strikes with its five skill slots in turn. A skill has the id of the book that teaches it.
namespace partner {

inline constexpr std::size_t SkillSlots = 5;
inline constexpr auto PlainBlow = "0", SwordArt = "62101", Wrath = "62102", Frenzy = "62103";

// The sword art has another at every level.
std::string SkillName(const SkillInfo& skill);
std::string GetSkillNick(const SkillInfo& skill); // with its level
std::string GetSkillIntroduce(const SkillInfo& skill);
bool Knows(const PlayerCopy& pc, std::string_view skill);
// The item that raises it; "" for the plain blow.
std::string MaterialOf(std::string_view skill);

// So many of its material; none when it can't be raised.
std::optional<int> SkillCost(const SkillInfo& skill);
void RaiseSkill(Partner& p, std::size_t slot);
void SwapSkills(Partner& p, std::size_t slot, std::size_t other);
// The sword art takes an empty slot; the other two take the place of the weakest skill that isn't one of them.
// False, after a tip, when there is no slot for it.
bool Learn(Partner& p, const std::string& skill);

}
