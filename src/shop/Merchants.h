#pragma once
#include "model/ItemNames.h"
#include "model/Rewards.h"
#include <memory>
#include <string_view>

class Item;
class Player;

// Who waits on the home's event tab for what the bag holds. Each deal saves; one that returns false has changed
// nothing, and the player knows why.

inline constexpr auto BoxWaits = "MAGIC", BoxTaken = "NOMAIGC"; // in `magicevent`, as saves spell it
// One a day, from a sign-in to the next.
bool HasMagicBox(const Player& role);
bool OpenMagicBox(Player& role);

// The first stack of books that the recycler would look at, or none.
std::shared_ptr<Item> BookToRecycle(const Player& role);
Reward BookRefund(const Item& books); // for the whole stack
bool RecycleBooks(Player& role, std::string_view name);

inline constexpr double StonesALoad = 10'000;
// Full loads only; a role of high level is rid of its glowing stones too.
bool RecycleStones(Player& role);
