#pragma once
#include "model/Rewards.h"

// The pack of a VIP level, 1 to 13, and what it holds; that of level 0 is for the first payment.
std::string VipPackName(int level);
Rewards VipPack(int level);
