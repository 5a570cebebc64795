#include "model/Trade.h"
#include "engine/Numbers.h"
#include "model/Batch.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr auto NoSuchItem = "不存在的物品：";

Knapsack& Bag() {
    return Player::current->bag;
}

}

// ---- what is traded

bool Trade::CheckAmount(double amount) {
    amountsValid = amountsValid && amount >= 0;
    return amount > 0;
}

void Trade::Add(std::vector<Goods>& list, Goods goods) {
    goods.count = std::trunc(goods.count);
    if (!CheckAmount(goods.count))
        return;
    auto same = std::find_if(list.begin(), list.end(), [&](const Goods& other) { return other.name == goods.name; });
    if (same != list.end())
        same->count += goods.count;
    else
        list.push_back(std::move(goods));
}

void Trade::Take(std::string_view item, double count) {
    Add(costs, {std::string(item), count, nullptr});
}

void Trade::Take(Currency currency, double amount) {
    if (CheckAmount(amount))
        prices[currency] += amount;
}

void Trade::Give(std::string_view item, double count) {
    auto known = GetItem(item, ByName);
    Add(gifts, {known ? known->nickName : std::string(item), count, known});
}

void Trade::Give(const Item& item, double count) {
    // The bag makes a new stack from the catalogue, not from what it is handed.
    Add(gifts, {item.nickName, count, GetItem(item.nickName, ByName) ? std::make_shared<Item>(item) : nullptr});
}

void Trade::Give(std::shared_ptr<Equipment> piece) {
    pieces.push_back(std::move(piece));
}

void Trade::Give(Currency currency, double amount) {
    if (CheckAmount(amount))
        payouts[currency] += amount;
}

// ---- whether it can be

std::string Trade::Unknown() const {
    for (const Goods& cost : costs)
        if (!Bag().FindItem(cost.name) && !GetItem(cost.name, ByName))
            return NoSuchItem + cost.name;
    for (const Goods& gift : gifts)
        if (!gift.item)
            return NoSuchItem + gift.name;
    for (const auto& piece : pieces)
        if (!piece || piece->nickName.empty() || piece->nickName == "空")
            return NoSuchItem + std::string("装备");
    return "";
}

std::string Trade::Missing() const {
    for (const Goods& cost : costs)
        if (auto stack = Bag().FindItem(cost.name); !stack || stack->Count() < cost.count)
            return (stack ? GetQualityColor(*stack) : cost.name) + "不足";
    for (auto [currency, price] : prices)
        if (Balance(*Player::current, currency) < price)
            return std::string(NameOf(currency)) + "不足";
    return "";
}

// How many of an item are in the bag once the costs are paid.
double Trade::LeftOf(const Item& kind) const {
    auto stack = Bag().FindItemById(kind.Id());
    if (!stack)
        return 0;
    for (const Goods& cost : costs)
        if (Bag().FindItem(cost.name) == stack)
            return stack->Count() - Knapsack::MovedCount(numbers::ToInt(cost.count));
    return stack->Count();
}

std::string Trade::OverTheLimit() const {
    for (const Goods& gift : gifts)
        if (LeftOf(*gift.item) + gift.count > Knapsack::LargestStack)
            return GetQualityColor(*gift.item) + "数量已达上限，请先用掉一些";
    return "";
}

std::string Trade::RefusalIgnoringRoom() const {
    if (!amountsValid)
        return "数量异常";
    for (auto test : {&Trade::Unknown, &Trade::Missing, &Trade::OverTheLimit})
        if (std::string refusal = (this->*test)(); !refusal.empty())
            return refusal;
    return "";
}

bool Trade::RoomForItems() const {
    auto freed = std::count_if(costs.begin(), costs.end(),
                               [&](const Goods& cost) { return LeftOf(*Bag().FindItem(cost.name)) < 1; });
    auto needed = std::count_if(gifts.begin(), gifts.end(), [&](const Goods& gift) { return LeftOf(*gift.item) < 1; });
    return needed == 0 || needed <= Bag().FreeStacks() + freed;
}

bool Trade::RoomForPieces() const {
    return pieces.empty() || std::ssize(pieces) <= Bag().FreePieces();
}

bool Trade::CanPay() const {
    return amountsValid && Missing().empty();
}

std::string Trade::Refusal() const {
    if (std::string refusal = RefusalIgnoringRoom(); !refusal.empty())
        return refusal;
    return RoomForItems() && RoomForPieces() ? "" : "背包已满，请及时清理";
}

// ---- settling

void Trade::MakeRoom() const {
    if (!RoomForPieces())
        Bag().ClearEquipment();
    if (RoomForItems())
        return;
    // Locks the gems that are to be paid, so that a bag which clears itself doesn't recycle them.
    std::vector<std::shared_ptr<Item>> spared;
    for (const Goods& cost : costs)
        if (auto stack = Bag().FindItem(cost.name); !std::exchange(stack->lockItem, true))
            spared.push_back(stack);
    Bag().ClearGems();
    for (const auto& stack : spared)
        stack->lockItem = false;
}

// Takes and gives the goods; returns false when the trade is refused. Saves are off meanwhile: a full bag that clears
// itself would save with the costs taken and the gifts not yet given, or with the gems that are to be paid still
// locked.
bool Trade::MoveGoods(int source) const {
    ScopedSwitch unsaved(World::save, false);
    if (RefusalIgnoringRoom().empty())
        MakeRoom();
    if (Game().Refuses(Refusal()))
        return false;
    for (const Goods& cost : costs)
        Bag().AddItem(*Bag().FindItem(cost.name), false, numbers::ToInt(cost.count), source);
    for (const Goods& gift : gifts)
        Bag().AddItem(*gift.item, true, numbers::ToInt(gift.count), source);
    for (const auto& piece : pieces)
        Bag().AddEquipment(piece, true);
    return true;
}

bool Trade::Settle(int source) {
    if (!MoveGoods(source))
        return false;
    Player& role = *Player::current;
    // Currencies come last: experience may bring a level, whose gifts would take up the goods' room in the bag.
    for (auto [currency, price] : prices)
        AddToBalance(role, currency, -price, source);
    for (auto [currency, amount] : payouts)
        AddToBalance(role, currency, amount, source);
    if (!prices.empty() || !payouts.empty())
        Game().UpdateTopUI(false, false);
    return true;
}
