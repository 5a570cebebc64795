#pragma once
#include "model/Rewards.h"

// The name and the contents of the gift pack for a VIP level, 1 to 13. That of level 0 is for the first payment.
std::string VipPackName(int level);
Rewards VipPack(int level);
