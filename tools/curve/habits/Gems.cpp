#include "Chores.h"
#include "engine/Numbers.h"
#include "equipment/GemPresets.h"
#include "model/Clearing.h"
#include "model/Currency.h"

namespace {

constexpr int FirstPreset = 5, LastPreset = 10, LastCommonGem = 9;
constexpr float HomeLevel = 50;

}

int chores::NextGemLevel(const Player& role) {
    const Item* worn = GemsOf(role).front();
    return worn ? GemLevel(*worn) + 1 : FirstPreset;
}

double chores::GemPointsLacking(const Player& role) {
    if (role.level < HomeLevel || NextGemLevel(role) > LastPreset)
        return 0;
    double price = CalculationPrice(SectGems(role.art, NextGemLevel(role))) - CalculationPrice(GemsOf(role));
    return std::max(price - Balance(role, Currency::GemPoints), 0.);
}

void chores::SetGems(Life& life) {
    if (life.role.level < HomeLevel)
        return;
    for (auto stacks = life.bag.itemList; const auto& stack : stacks)
        if (stack->nickName.ends_with("原石"))
            life.UseAll(stack->nickName);
    RecycleGems(life.bag, LastCommonGem);
    if (int level = NextGemLevel(life.role); level <= LastPreset && PastGem(level))
        life.diary.Opens(numbers::Text(level) + "级宝石");
}
