#pragma once
#include "model/Equipment2.h"
#include "model/Item2.h"
#include "model/PlayerCopy.h"
#include "partner/PartnerWorld.h"

namespace partner {

using Piece = std::shared_ptr<Equipment2>;
using Stack = std::shared_ptr<Item2>;

// The items that the rules ask for by id.
namespace ids {
inline constexpr auto StrengthenStone = "50101", JobVoucher = "64106", Crystal = "70101", ConversionCharm = "70201",
                      ReforgeStone = "70202", StarStone = "70205";
inline constexpr auto AttackGem = "90101", DefenceGem = "90201", LifeGem = "90301"; // of the first grade
}

// The partner's bag. It has room for everything.
class Knapsack2 {
public:
    Knapsack2(PlayerCopy& owner, PartnerWorld& world) : owner(owner), world(world) {}

    std::vector<Stack> itemlist; // one stack an id, none of them empty
    std::vector<Piece> equipmentlist;

    Stack GetBagItem(std::string_view id) const;
    std::int64_t Count(std::string_view id) const;
    std::vector<Stack> StacksWhere(const std::function<bool(const Item2&)>& wanted) const;
    bool Holds(const Piece& piece) const;

    // Adds so many of the catalogue's item, or spends them when the count is below 0, and says so. Who spends looks
    // first whether there are enough. The id is a copy: the caller's may be that of the stack that goes.
    void AddItem(std::string id, std::int64_t count);
    // How many of that name were ever spent.
    int Spent(std::string_view nick) const;

private:
    void AddStack(const std::string& id, std::int64_t count);

    PlayerCopy& owner;
    PartnerWorld& world;
};

}
