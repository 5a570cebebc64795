#pragma once
#include "partner/Bout.h"
#include "partner/Partner.h"

// The spirit-beast tower: one beast a floor. Its fragments go to the role's bag, not to the partner's.
namespace partner {

inline constexpr int FirstSweptFloor = 10;

// Fights on the first floor that isn't cleared, pays and saves. None above the top.
std::optional<Bout> FightFloor(Partner& p);
// Once a day: pays what the last cleared floor is worth.
void SweepTower(Partner& p);
std::string TowerSummary(const Partner& p);

}
