#pragma once
#include "model/Rewards.h"

// The name and the contents of the gift pack for a VIP level, 1 to 13. That of level 0 is for the first payment.
// The contents lack the pill that some packs also give. Number 15 holds the tycoon's pack (神壕礼包).
std::string VipPackName(int level);
Rewards VipPack(int level);
