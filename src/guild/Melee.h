#pragma once
#include "engine/DateTime.h"
#include "guild/ZhaTianBang.h"

class Player;

// A role's week in the melee: it enters, may bet, and after the fight day claims reward and bet together.

bool IsFightDay(DateTime now);
constexpr auto ClosedOnFightDay = "每周六为比赛时间，无法报名、膜拜和领取奖励";

// Why the role may not write to the melee, or "".
std::string EntrantRefusal(const Player& role);
const Faction* FactionOf(const ZhaTianBang& melee, std::string_view id); // the faction in the next melee, or none
// Notes in the role the faction that the record has it in: the answer to its entry may have been lost.
void NoteFaction(const ZhaTianBang& melee, Player& role);
// Puts the role into the weakest faction. For the first three entrants chance decides.
const Faction& EnterMelee(ZhaTianBang& melee, const Player& role, int area);

bool HasReward(const ZhaTianBang& melee, const Player& role);

// These change the role only, and tell the player what came of them.
void Worship(const ZhaTianBang& melee, Player& role, DateTime now);
void ClaimReward(const ZhaTianBang& melee, Player& role, DateTime now);
void PlaceBet(const ZhaTianBang& melee, Player& role, DateTime now, const std::string& faction, int stake);

// The entrants in their order: on the fight day the best hundred by their points, on other days all by their power.
std::vector<const SanGuoPerson*> MeleeRanking(const ZhaTianBang& melee, DateTime now);
