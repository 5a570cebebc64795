#pragma once
#include "partner/Partner.h"

// Seclusion pays for the time between two settlements as if the partner had fought the best monster it has beaten.
namespace partner {

inline constexpr int LevelForSeclusion = 3;

// Pays for the time since the last settlement, up to the partner's cap. `now` is server time, in seconds since 1970.
void EndClosed(Partner& p, std::int64_t now);

}
