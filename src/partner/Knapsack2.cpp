/*
 * Keeps the partner's stacks of items and logs by name what comes in and what goes out. Lookups
 * hand out pointers to the bag's own stacks, so a change made through one changes the bag. A
 * change of count adjusts the stack, starts one from the catalogue, or drops one that has run out.
 */
#include "partner/Knapsack2.h"
#include "engine/Lists.h"
#include "partner/PartnerTables.h"
#include "partner/Words.h"

namespace partner {
namespace {

// Each name has one running sum. Reductions arrive as negative numbers and are added as such.
void AddToLog(std::vector<LogPropAdd>& log, const std::string& nick, std::int64_t count) {
    numbers::AddSaturating(FindOrAdd(log, nick, &LogPropAdd::nick).count, static_cast<double>(count));
}

}

Stack Knapsack2::GetBagItem(std::string_view id) const {
    const Stack* stack = FindIn(itemlist, id, &Item2::id);
    return stack ? *stack : nullptr;
}

std::int64_t Knapsack2::Count(std::string_view id) const {
    Stack stack = GetBagItem(id);
    return stack ? stack->count : 0;
}

std::vector<Stack> Knapsack2::StacksWhere(const std::function<bool(const Item2&)>& wanted) const {
    // Copies the list of pointers, so that dropping entries leaves the bag itself as it is.
    std::vector<Stack> stacks = itemlist;
    std::erase_if(stacks, [&](const Stack& stack) { return !wanted(*stack); });
    return stacks;
}

bool Knapsack2::Holds(const Piece& piece) const {
    return Has(equipmentlist, piece);
}

// The id must be a copy, since callers pass the id of an item whose stack this call may remove.
void Knapsack2::AddItem(std::string id, std::int64_t count) {
    Stack stack = GetBagItem(id);
    if (!stack)
        return AddStack(id, count);
    stack->count += count;
    AddToLog(count > 0 ? owner.logadd : owner.logreduce, stack->nick, count);
    // The local pointer still holds the item for the message below.
    if (stack->count <= 0)
        std::erase(itemlist, stack);
    world.ShowToast((count >= 0 ? "获得了 " : "消耗了 ") + Text(std::abs(count)) + " 个 " + GetQualityColor(*stack));
}

void Knapsack2::AddStack(const std::string& id, std::int64_t count) {
    const Item2& kind = CatalogueItem(id);
    // Taking away an item that the bag doesn't hold ends here too, as its count is below 0.
    if (count <= 0 || kind.id.empty()) {
        owner.log.logerro += kind.nick + id + "\n";
        return world.ShowTip("物品异常");
    }
    AddToLog(owner.logadd, kind.nick, count);
    itemlist.emplace_back(std::make_shared<Item2>(kind))->count = count;
    world.ShowToast("增加了 " + Text(count) + " 个 " + GetQualityColor(kind));
}

int Knapsack2::CountSpent(std::string_view nick) const {
    const LogPropReduce* entry = FindIn(owner.logreduce, nick, &LogPropReduce::nick);
    // Three spent pieces are logged as -3 and returned as 3.
    return entry ? -entry->count : 0;
}

}
