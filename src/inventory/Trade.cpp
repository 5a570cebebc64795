/*
 * Exchanges items, ingots and gold for items and equipment. Take and Give only note what is
 * wanted; Settle clears the bag if room is short, checks price and room, and then moves
 * everything. Payment and room are judged by the bag as it is at that moment, through the stacks
 * that Take has found.
 */
#include "inventory/Trade.h"
#include "inventory/KnapsackPanel.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>

// Keeps one entry per name: taking 3 and then 2 of an item gives one cost of 5. Left depends on
// this, as it stops at the first cost that matches.
void Trade::Add(std::vector<Goods>& list, std::shared_ptr<const Item> item, std::string_view name, int count) {
    if (count == 0)
        return;
    auto same = std::find_if(list.begin(), list.end(), [&](const Goods& goods) { return goods.name == name; });
    if (same != list.end())
        same->count += count;
    else
        list.push_back({std::move(item), std::string(name), count});
}

void Trade::Take(std::string_view item, int count) {
    Add(costs, Player::current->bag.FindItem(item), item, count);
}

void Trade::Give(std::string_view item, int count) {
    Add(gifts, GetItem(item, 0), item, count);
}

void Trade::Give(const Item& item, int count) {
    Add(gifts, std::make_shared<Item>(item), item.nickName, count);
}

void Trade::Give(std::shared_ptr<Equipment> piece) {
    pieces.push_back(std::move(piece));
}

std::string Trade::Missing() const {
    // Names only the first thing that is short: items in the order they were added, then ingots,
    // then gold. A negative count is treated as missing.
    for (const Goods& cost : costs)
        if (!cost.item || cost.count < 0 || cost.item->Count() < cost.count)
            return cost.item ? GetQualityColor(*cost.item) : cost.name;
    const Player& role = *Player::current;
    return role.yB() < ingots ? "元宝" : role.Gold() < gold ? "金币" : "";
}

bool Trade::CanPay() const {
    return Missing().empty();
}

double Trade::Left(const Item& stack) const {
    for (const Goods& cost : costs)
        if (cost.item && cost.item->Id() == stack.Id())
            return stack.Count() - cost.count;
    return stack.Count();
}

// Counts stacks as they will be after payment. In a full bag, paying 100 from a stack of 100 makes
// room 1; one new kind of gift brings it to 0, which passes, and a second to -1, which doesn't. A
// gift that joins a remaining stack needs no place.
bool Trade::RoomForItems() const {
    const Knapsack& bag = Player::current->bag;
    int room = bag.FreeStacks();
    for (const Goods& cost : costs)
        if (cost.item && Left(*cost.item) < 1)
            room++;
    for (const Goods& gift : gifts) {
        auto stack = gift.item ? bag.FindItemById(gift.item->Id()) : nullptr;
        double before = stack ? Left(*stack) : 0;
        if (before < 1)
            room--;
        if (!gift.item || gift.count < 0 || before + gift.count > Knapsack::LargestStack)
            return false;
    }
    return room >= 0;
}

bool Trade::RoomForPieces() const {
    return Player::current->bag.FreePieces() >= static_cast<int>(pieces.size());
}

bool Trade::Settle(int source) {
    World& world = World::Current();
    Knapsack& bag = Player::current->bag;
    // A full bag clears itself for a single thing as well. What is to be paid may be among the gems that go.
    if (CanPay() && !RoomForItems())
        bag.ClearGems();
    if (CanPay() && !RoomForPieces())
        bag.ClearEquipment();
    std::string missing = Missing();
    if (!missing.empty()) {
        world.ShowTip(missing + "不足");
        return false;
    }
    if (!RoomForItems() || !RoomForPieces()) {
        world.ShowTip("背包已满，请及时清理");
        return false;
    }

    // Costs go first, since RoomForItems has already counted the places of the stacks they empty.
    for (const Goods& cost : costs)
        bag.AddItem(cost.item.get(), false, cost.count, source);
    if (ingots != 0)
        Player::current->AddYB(-ingots, source);
    if (gold != 0)
        Player::current->AddGold(-gold, source);
    for (const Goods& gift : gifts)
        bag.AddItem(gift.item.get(), true, gift.count, source);
    for (auto& piece : pieces)
        bag.AddEquipment(piece, true);
    return true;
}
