/*
 * Builds the text that converts the bag's food into energy, souls and war merit. CountFoods adds
 * up locked and open stacks separately and writes a line for each food; FightScore then turns both
 * sums and their total into the three units. The component shows the result for the current player
 * whenever it appears.
 */
#include "inventory/FoodCalculator.h"
#include "engine/Component.h"
#include "engine/Numbers.h"
#include "inventory/QuickEat.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include <algorithm>

namespace {
constexpr int SoulEnergy = 60, CheapestSoul = 25, SoulMerit = 70;

struct Larder {
    std::string lines;
    std::int64_t locked = 0, open = 0; // energy
};

std::string Short(std::int64_t number) {
    return ConvertNum2(static_cast<double>(number));
}

Larder CountFoods(const Player& role) {
    // Sorting a copy leaves the bag's own order alone; the stable sort keeps that order among
    // foods of equal quality.
    auto stacks = role.bag.itemList;
    std::ranges::stable_sort(stacks, {}, [](const auto& stack) { return stack->quality; });
    Larder larder;
    for (const auto& stack : stacks) {
        int each = MealEnergy(stack->nickName, role), count = numbers::ToInt(stack->Count());
        if (each == 0)
            continue;
        // Widened before multiplying, since 500 energy times 5,000,000 meals would overflow an
        // int.
        std::int64_t energy = std::int64_t{each} * count;
        (stack->lockItem ? larder.locked : larder.open) += energy;
        larder.lines += "\n" + GetQualityColor(*stack) + numbers::Text(count) + "个恢复精力<color=red>" +
                        Short(energy) + "</color>";
    }
    return larder;
}

class FoodCalculator : public Component {
public:
    void Shown() override { SetText("Text", FightScore(*Player::current)); }
};

const Registered<FoodCalculator> registered{"FoodCalculator"};
}

std::string FightScore(const Player& role) {
    Larder larder = CountFoods(role);
    // A speBattleCry of 20 lowers the cost to 40; one of 50 would give 10 and is held at 25.
    int soul = std::max(SoulEnergy - role.speBattleCry, CheapestSoul);
    auto totals = [&](const std::string& what, int energyEach, int worth) {
        auto line = [&](const char* which, std::int64_t energy) {
            // Dividing first counts whole souls only: 1030 energy at 40 each gives 25 souls, and
            // 25 * 70 = 1750 merit.
            return "\n" + (which + what) + "：" + Short(energy / energyEach * worth);
        };
        // The last line divides the joint energy, so it can exceed the sum of the other two: 30
        // locked and 30 open at 40 each give 0, 0 and 1.
        return line("上锁食物总", larder.locked) + line("非上锁食物总", larder.open) +
               line("全部食物总", larder.locked + larder.open);
    };
    return "以下为襄阳活动战功和精力的转换计算：" + larder.lines + "\n当前精力上限：" + ConvertNum2(role.Maxenergy()) +
           "\n当前精力恢复：" + numbers::Text(role.Excessenergy()) + "每秒\n单个魂魄消耗精力：" + numbers::Text(soul) +
           "\n单个魂魄所得战功：" + numbers::Text(SoulMerit) + totals("精力", 1, 1) + totals("魂魄", soul, 1) +
           totals("战功", soul, SoulMerit) + "\n粽子、饺子不参与此活动";
}
