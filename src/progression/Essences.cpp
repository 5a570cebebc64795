#include "progression/Essences.h"
#include "engine/Numbers.h"
#include "model/World.h"
#include <algorithm>

namespace {
// From so many on the role needs that level to go on.
constexpr std::pair<int, int> Gates[] = {{70, 270}, {100, 370}};

int Most(float level) {
    return level >= 470 ? 160 : level >= 370 ? 130 : 100;
}
}

bool CheckMaxOri(const Player& role, const Essence& essence) {
    World& world = World::Current();
    int eaten = (role.*essence.eaten)();
    for (auto [count, level] : Gates)
        if (eaten >= count && role.level < level) {
            world.ShowTip("当前最多可使用" + numbers::Text(count) + "个，" + numbers::Text(level) + "级可继续使用");
            return false;
        }
    if (int most = Most(role.level); eaten >= most) {
        world.ShowTip("每种本质最多可以使用" + numbers::Text(most) + "个");
        return false;
    }

    // On a tie the first one leads.
    auto less = [&](const Essence& one, const Essence& other) { return (role.*one.eaten)() < (role.*other.eaten)(); };
    if (std::max_element(Essences.begin(), Essences.end(), less)->eaten != essence.eaten)
        return true;
    int all = 0;
    for (const Essence& one : Essences)
        all += (role.*one.eaten)();
    // Past 25 and every fifth one after it, the leader waits until all four together have reached 3.2 times as many.
    for (int step = 25; step < eaten; step += 5)
        if (int needed = step * 16 / 5; all < needed) {
            world.ShowTip("所有本质数量需要达到" + numbers::Text(needed) + "才可以进入下一阶段，当前进度：" +
                          numbers::Text(all) + "/" + numbers::Text(needed));
            return false;
        }
    return true;
}
