#include "equipment/FoodConversion.h"
#include "engine/Numbers.h"
#include "equipment/Surplus.h"
#include "model/Food.h"
#include "model/MovedCounts.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr int Source = 1;
constexpr float FirstLevel = 430;
constexpr std::int64_t MostEnergy = 9'000'000'000'000; // at a time, for roles without the VIP score
constexpr double UnlimitedScore = 5'000'000;
constexpr std::int64_t MeritPerKill = 70;
constexpr float LeastWorth = 1.5e9F; // in ingots

// The food that is taken, the plainest first, and its energy.
struct Larder {
    Price food;
    std::int64_t energy = 0;

    explicit Larder(const Player& role) {
        auto stacks = role.bag.itemList;
        std::ranges::stable_sort(stacks, {}, &Item::quality);
        for (const auto& stack : stacks) {
            int taken = numbers::ToInt(stack->Count()) - 1;
            auto counted = static_cast<float>(Knapsack::MovedCount(taken) + 1); // the one that stays counts too
            std::int64_t more = numbers::ToLong(RationEnergy(stack->nickName, role) * counted);
            bool tooMuch = more > MostEnergy - energy && role.Vipscore2() < UnlimitedScore;
            if (stack->lockItem || more <= 0 || tooMuch)
                continue;
            energy += more;
            if (taken > 0)
                food.push_back({stack->nickName, static_cast<double>(taken)});
        }
    }
};

// The notes, cloth and small stones that the war merit would buy, converted into the two stones. Each term is a count
// for one `m` of merit, divided by how many make a 玄星石 or multiplied by its worth. The order of the sums decides the
// last digits.
struct Yield {
    double iceStones, starStones;
    float worth;

    explicit Yield(float merit) {
        float m = merit / 1e8F / 395;
        float ice = std::trunc((m * 276036 * 400 / 1e8F + m * 0.138F) / 0.00072888F);
        iceStones = ice;
        starStones = std::trunc(m * 1080140 / 277 + m * 567073 / 384 + m * 218028 / 277 + m * 1601209 / 166);
        worth = m * 567073 * 80 + m * 1080140 * 200 + m * 218028 * 108 + m * 1601209 * 180 + ice * 72888;
    }
};

std::string Refuse(const std::string& why) {
    Game().ShowTip(why);
    return "";
}
}

std::string ConvertFood() {
    const Player& role = *Player::current;
    const std::string effect = "才可使用此功能，使用后把背包中的食物直接换成等价<color=orange>极冰石胆、玄星石</color>";
    if (!HasFullHearts(role))
        return Refuse("心法满级" + effect);
    if (role.level < FirstLevel)
        return Refuse("角色等级>=430" + effect);

    Larder larder(role);
    std::int64_t kills = larder.energy / std::max(25, 60 - role.speBattleCry);
    auto merit = static_cast<float>(kills * MeritPerKill);
    Yield yield(merit);
    if (yield.worth < LeastWorth)
        return Refuse("背包中食物太少，至少要拥有1000青椒才能使用此功能");

    double overflow = std::max(yield.starStones - Knapsack::LargestStack, 0.0);
    Trade trade = Paying(larder.food);
    trade.Give(StarStone, yield.starStones - overflow);
    trade.Give(IceStone, yield.iceStones);
    double starStones = AddedCount(role, StarStone, yield.starStones - overflow),
           iceStones = AddedCount(role, IceStone, yield.iceStones);
    if (!trade.Settle(Source))
        return "";
    std::string result = "已经将价值<color=red>" + ConvertNum2(merit) + "战功</color>的食物兑换为\n玄星石" +
                         ConvertNum2(starStones) + "\n极冰石胆" + ConvertNum2(iceStones);
    if (overflow > 0)
        result += "\n食物溢出" + numbers::Text(overflow) + "之后请及时消耗背包中的食物";
    Game().UpdateTopUI(true, false);
    Game().SaveGame(false);
    Game().ShowTip(result);
    return result;
}
