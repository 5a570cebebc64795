#pragma once
#include "partner/Bout.h"
#include "partner/Partner.h"

// The spirit-beast tower: one beast a floor. Its fragments go to the role's bag, not to the partner's.
namespace partner {

inline constexpr int FirstSweptFloor = 10;

// Above the top, or when the role's bag has no room for what the floor pays.
std::string FloorRefusal(const Partner& p);
// Fights on the first floor that isn't cleared, pays and saves. None when it is refused.
std::optional<Bout> FightFloor(Partner& p);
// Once a day: pays what the last cleared floor is worth.
void SweepTower(Partner& p);
std::string TowerSummary(const Partner& p);

}
