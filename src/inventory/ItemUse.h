#pragma once
#include "model/Player.h"
#include "model/Trade.h"
#include <algorithm>
#include <functional>
#include <string>
#include <unordered_map>

// The player's request to use some items of a stack, as their effects see it.
class ItemUse {
public:
    // `wished` is the number that the player typed, or that a feature uses by itself. At least one is asked for, and at
    // most `limit`.
    ItemUse(std::shared_ptr<Item> item, int wished, int limit)
        : item(std::move(item)), typed(wished), asked(std::clamp(wished, 1, limit)), left(asked) {}

    Player& role = *Player::current;
    const std::shared_ptr<Item> item; // the bag's stack, even after it has left the bag

    int Requested() const { return typed; } // 0 when what the player typed isn't a number
    int Asked() const { return asked; }
    int Left() const { return left; }
    int Used() const { return used; }

    // Uses up `count` of the items, and settles whatever else the trade contains. If refused, tells the player why and
    // returns false. The source matters where ingots are paid.
    bool Pay(int count, Trade trade = {}, int source = 0);
    // Ends the use, however many items are left to use.
    void Stop() { left = 0; }

    // Sets what is said at the end instead of how many items were used. Without `always`, it is only said if a single
    // one was asked for.
    void Say(std::string text, bool always = false);
    std::string Summary() const;

private:
    int typed, asked, left, used = 0;
    std::string tip;
    bool alwaysTip = false;
};

// What using an item does. It pays for one of the items, or for as many as it can use at once, and carries out their
// effect. If it pays for none, it has refused or opened a window to ask the player, which ends the use.
using ItemEffect = std::function<void(ItemUse&)>;
using ItemEffects = std::unordered_map<std::string, ItemEffect>; // by the item's name

// Repeats the effect until all that was asked for is used up or the effect refuses. Tells the player and saves. Returns
// false if nothing was used.
bool CarryOut(ItemUse& use, const ItemEffect& effect);

// Registers a feature's item effects, in the file that defines them: `const RegisteredEffects registered{AddBooks};`
class RegisteredEffects {
public:
    explicit RegisteredEffects(void (*add)(ItemEffects&));
};

const ItemEffects& AllItemEffects();

// Makes an effect work only once, however many items were asked for.
ItemEffect Once(ItemEffect effect);
