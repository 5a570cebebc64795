#pragma once
#include "model/ItemNames.h"
#include "model/Rewards.h"
#include <memory>
#include <string_view>

class Item;
class Player;

// The magic box, and the merchants on the home's event tab who take what the bag holds. Each deal saves; one that
// returns false has changed nothing, and the player knows why.

inline constexpr auto BoxWaits = "MAGIC", BoxTaken = "NOMAIGC"; // in `magicevent`, as saves spell it
// Whether a magic box waits for the role. Each sign-in brings one.
bool HasMagicBox(const Player& role);
bool OpenMagicBox(Player& role);

// The first stack of books that the recycler would look at, or none.
std::shared_ptr<Item> BookToRecycle(const Player& role);
Reward BookRefund(const Item& books); // for the whole stack
bool RecycleBooks(Player& role, std::string_view name);

inline constexpr double StonesPerLoad = 10'000;
// Sells the rubble, in full loads only; a role of high level also sells its glowing stones.
bool RecycleStones(Player& role);
