#pragma once
#include "model/Player.h"
#include "model/Trade.h"
#include <algorithm>
#include <functional>
#include <string>
#include <unordered_map>

// One wish of the player to use so many of a stack, as the effects of the items see it.
class ItemUse {
public:
    // At least one is asked for, whatever was wished.
    ItemUse(std::shared_ptr<Item> item, int wished, int limit)
        : item(std::move(item)), wished(wished), asked(std::clamp(wished, 1, limit)), left(asked) {}

    Player& role = *Player::current;
    const std::shared_ptr<Item> item; // the bag's stack, also when it has left the bag

    int Wished() const { return wished; } // 0 when the player has typed what is no number
    int Asked() const { return asked; }
    int Left() const { return left; }
    int Used() const { return used; }

    // Gives so many of them away, and settles what the trade holds besides. False when nothing happened; the player
    // knows why. The source matters where ingots are paid.
    bool Pay(int count, Trade trade = {}, int source = 0);
    // However many were asked for, these are the last.
    void Stop() { left = 0; }

    // What to say at the end instead of how many were used. Without `always` only to who asked for a single one.
    void Say(std::string text, bool always = false);
    std::string Summary() const;

private:
    int wished, asked, left, used = 0;
    std::string tip;
    bool alwaysTip = false;
};

// Uses one of the items, or as many as it can at once, after paying for them. It pays for none when it refuses; that
// ends the use.
using ItemEffect = std::function<void(ItemUse&)>;
using ItemEffects = std::unordered_map<std::string, ItemEffect>; // by the item's name

// Uses up what was asked for, as far as the effect goes, says so and saves. False when nothing was used.
bool CarryOut(ItemUse& use, const ItemEffect& effect);

// Brings the effects of a feature's items, from the file that has them: `const RegisteredEffects registered{AddBooks};`
class RegisteredEffects {
public:
    explicit RegisteredEffects(void (*add)(ItemEffects&));
};

const ItemEffects& AllItemEffects();

// For effects that work once, however many items were asked for.
ItemEffect Once(ItemEffect effect);
