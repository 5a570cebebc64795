#pragma once
#include "model/LoadConfig.h"
#include "tests/MainScene.h"

// A new role in the real game, with an empty bag.
class Customer : public MainScene {
protected:
    Customer() {
        NameRole("云中剑客");
        Role().id = "100001";
        Role().bag.itemList.clear();
    }

    static Player& Role() { return *Player::current; }
    static double Count(std::string_view item) { return Role().bag.Count(item); }
    static void Put(std::string_view item, int count) { Role().bag.AddItem(*GetItem(item, 0), true, count, 0); }
    // No further kind fits, not even beyond the bag's size.
    static void FillBag() { Role().log->maxItemBagCount = static_cast<float>(Role().bag.itemList.size()) - 5; }
    bool Says(std::string_view words) { return Dialog().find(words) != std::string::npos; }
};
