#include "inventory/Knapsack.h"
#include "model/World.h"

bool Knapsack::UseItem(bool /*use*/, std::shared_ptr<Item> /*item*/, int /*usecount*/) {
    // pending: item use
    World::Current().QuestionLog(15, "不能直接使用");
    return false;
}
