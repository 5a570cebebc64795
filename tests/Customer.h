#pragma once
#include "engine/Strings.h"
#include "tests/MainScene.h"
#include "tests/TheRole.h"

// A new role in the real game, with an empty bag.
class Customer : public MainScene {
protected:
    Customer() {
        NameRole("云中剑客");
        Role().id = "100001";
        Role().bag.itemList.clear();
    }

    // Leaves no room in the bag for another kind of item, not even the few stacks that it takes beyond its size.
    static void FillBag() { Role().log->maxItemBagCount = static_cast<float>(Role().bag.itemList.size()) - 5; }
    bool Says(std::string_view words) { return Contains(Dialog(), words); }
};
