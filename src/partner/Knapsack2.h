#pragma once
#include "model/Equipment2.h"
#include "model/Item2.h"
#include "model/PlayerCopy.h"
#include "partner/PartnerWorld.h"

namespace partner {

using Piece = std::shared_ptr<Equipment2>;
using Stack = std::shared_ptr<Item2>;

// The ids of the items that the rules ask for.
namespace ids {
inline constexpr auto StrengthenStone = "50101", JobVoucher = "64106", Crystal = "70101", ConversionCharm = "70201",
                      ReforgeStone = "70202", StarStone = "70205";
inline constexpr auto AttackGem = "90101", DefenceGem = "90201", LifeGem = "90301"; // of the first grade
}

// The partner's bag. It has room for everything.
class Knapsack2 {
public:
    Knapsack2(PlayerCopy& owner, PartnerWorld& world) : owner(owner), world(world) {}

    std::vector<Stack> itemlist; // one stack per id, none of them empty
    std::vector<Piece> equipmentlist;

    Stack GetBagItem(std::string_view id) const;
    std::int64_t Count(std::string_view id) const;
    std::vector<Stack> StacksWhere(const std::function<bool(const Item2&)>& wanted) const;
    bool Holds(const Piece& piece) const;

    // Adds `count` items of that id, or spends them when it is below 0, and tells the player. The caller must have
    // checked that there are enough. The id is a copy, since the caller's may belong to a stack that is removed here.
    void AddItem(std::string id, std::int64_t count);
    // How many items of that name were ever spent.
    int CountSpent(std::string_view nick) const;

private:
    void AddStack(const std::string& id, std::int64_t count);

    PlayerCopy& owner;
    PartnerWorld& world;
};

}
