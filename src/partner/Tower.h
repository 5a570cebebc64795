#pragma once
#include "partner/Bout.h"
#include "partner/Partner.h"

// The spirit-beast tower: one beast a floor. Its fragments go to the role's bag, not to the partner's.
namespace partner {

inline constexpr int FirstSweptFloor = 10;

// Why the next floor can't be fought: there is none, or the role's bag has no room for its prize. "" when it can.
std::string FloorRefusal(const Partner& p);
// Fights on the first floor that isn't cleared, pays a win, and ends with FinishFight, which doesn't always save.
// Returns none when the fight is refused.
std::optional<Bout> FightFloor(Partner& p);
// Pays the last cleared floor's prize for a sweep, once a day.
void SweepTower(Partner& p);
std::string TowerSummary(const Partner& p);

}
