#pragma once
#include "partner/Partner.h"

// Between two settlements the partner counts as having fought the best monster it has beaten.
namespace partner {

inline constexpr int SeclusionLevel = 3;

// Pays the time since the last settlement, up to the partner's cap. `now` is the server's, in seconds since 1970.
void EndClosed(Partner& p, std::int64_t now);

}
