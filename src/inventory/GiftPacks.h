#pragma once
#include "model/Item.h"
#include <memory>
#include <vector>

struct PackedItem {
    std::shared_ptr<Item> item;
    int count;
};

// What the pack of a VIP level holds, 1 to 13; that of level 0 is for the first payment.
std::vector<PackedItem> VipPack(int level);
