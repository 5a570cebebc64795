/*
 * Registers nine scrolls that raise the fight speed step by step. RaiseSpeed refuses a scroll
 * unless the role has exactly the speed it starts from, then pays, stores the new speed and
 * updates the fight page if there is one.
 */
#include "battle/StartBattle.h"
#include "engine/Numbers.h"
#include "inventory/ItemUse.h"
#include "model/World.h"

namespace {
struct Scroll {
    const char* number;
    float needed, given;
};
// What one scroll gives is what the next one needs, so none can be skipped. A changed value must
// be changed in both places.
constexpr Scroll Scrolls[] = {{"一", 1.5F, 2}, {"二", 2, 4},   {"三", 4, 6},   {"四", 6, 8},  {"五", 8, 10},
                              {"六", 10, 12},  {"七", 12, 14}, {"八", 14, 16}, {"九", 16, 20}};

void RaiseSpeed(ItemUse& use, int number) {
    constexpr int LastObsolete = 5;
    const Scroll& scroll = Scrolls[number - 1];
    if (use.role.Fightspeed() != scroll.needed) {
        // A low scroll gets the hint to recycle it only if none was used in this go; otherwise the
        // needed step is explained.
        bool obsolete = number <= LastObsolete && use.Used() == 0;
        std::string needed =
            number == 1 ? "该道具只能在1.5倍时使用" : "需要先使用" + numbers::Text(number - 1) + "级速度卷轴";
        if (use.role.Fightspeed() >= scroll.given) // also for the rest of a stack whose first has worked
            needed += "\n战斗速度已经有" + numbers::Text(use.role.Fightspeed()) + "倍，不必再用";
        return Game().ShowTip(obsolete ? "当前版本默认10倍速，所以1-5级速度卷轴就可以回收了，点击洞府》修复》回收"
                                       : "当前等级无法使用\n" + needed);
    }
    if (!use.Pay(1))
        return;
    use.role.SetFightspeed(scroll.given);
    if (StartBattle::instance)
        StartBattle::instance->SetFightSpeed();
    use.Say("战斗速度已开放至" + numbers::Text(scroll.given) + "倍");
}

void AddScrolls(ItemEffects& effects) {
    // Numbers run from 1, so the table is read at number - 1.
    for (int number = 1; number <= static_cast<int>(std::size(Scrolls)); number++)
        effects[std::string("卷轴·") + Scrolls[number - 1].number + "级速度"] = [number](ItemUse& use) {
            RaiseSpeed(use, number);
        };
}

const RegisteredEffects registered{AddScrolls};
}
