/*
 * Says what food, pills, bottles and yearly buffs do for the role, and registers each effect under
 * its item name. An effect that returns without paying uses up nothing, so the limits are tested
 * before Pay and the role is changed after it. Some effects pay for all that is left in one call;
 * those wrapped in Once pay for a single item.
 */
#include "engine/Numbers.h"
#include "inventory/ItemUse.h"
#include "model/Food.h"
#include "model/Limits.h"
#include "model/World.h"
#include "shell/UIManager.h"
#include <algorithm>
#include <cmath>
#include <span>

namespace {
// ---- food

struct Food {
    const char* name;
    // Handed to AddEnergy with the energy; the last two foods share one number.
    int source;
};
constexpr Food Foods[] = {{"面包", 128},     {"汉堡", 129},     {"炒面", 130},   {"煎饼", 131},
                          {"烧鸡", 132},     {"牛排", 133},     {"蛋炒饭", 134}, {"咖喱饭", 135},
                          {"青椒肉丝", 136}, {"鱼香肉丝", 137}, {"粽子", 138},   {"饺子", 138}};

void Eat(ItemUse& use, const Food& food) {
    Player& role = use.role;
    // Returning unpaid also ends the loop in UseAll, so the rest of the stack is kept.
    if (role.FullEnergy())
        return;
    float energy = FoodEnergy(food.name, role);
    // Stops eating when there is no room for more energy.
    int portions = numbers::ToInt(std::ceil((role.Maxenergy() - role.Energy()) / energy));
    // With 250 missing and 100 a portion, 2.5 is rounded up to 3, so the last portion may exceed
    // the room. The clamp then keeps to what was asked for.
    portions = std::clamp(portions, 1, use.Left());
    if (!use.Pay(portions))
        return;
    role.AddEnergy(static_cast<double>(energy) * portions, food.source);
    use.Say("恢复精力" + numbers::WholeText(energy) + "点");
}

// ---- speed

void FightFast(ItemUse& use) {
    // The flag allows one packet at a time; while it is set, another is refused unpaid.
    if (use.role.quickFight)
        return Game().ShowTip("上一包神行の散的药力还在，回历练页就生效");
    if (!UIManager::MayRunFaster() || !use.Pay(1))
        return;
    use.role.quickFight = true;
    use.Say("使用成功，战斗速度大幅提升");
}

// ---- pills

void RaisePotential(ItemUse& use) {
    constexpr int most = 70, told = 10;
    int eaten = use.role.fiveP;
    // Shown at 0, 10, 20 and so on, before the limit is tested and anything is paid. At 70 the
    // refusal below follows it.
    if (eaten % told == 0)
        Game().ShowTip("已经使用" + numbers::Text(eaten) + "\n最多只能使用70个");
    if (eaten >= most)
        return Game().ShowTip("最多只能使用70个");
    if (!use.Pay(1))
        return;
    use.role.fiveP++;
    use.Say("使用成功");
}

void RaiseExpCap(ItemUse& use) {
    float& factor = use.role.mo->maxExp;
    if (factor >= limits::ExpCapFactor)
        return Game().ShowTip("最多可使用500颗");
    int count = use.Left();
    if (!use.Pay(count))
        return;
    factor += limits::ExpCapFactorPerPill * static_cast<float>(count);
    // The factor is a reference into the role, so the new value is in place when the cap is
    // counted again.
    use.role.CountMaxExp();
    // A factor of 1 means no increase: 1.5 is shown as 50%.
    use.Say("使用成功，当前累计增加经验上限共" + numbers::Fixed(factor * 100 - 100, 0) + "%\n最多可使用500颗增加5000%");
}

// Pays for as many items as the counter has room for, and adds them to it.
bool CountUpTo(ItemUse& use, int& counter, int limit, const std::string& atTheLimit) {
    if (counter >= limit)
        return Game().ShowTip(atTheLimit), false;
    // With a limit of 100, a counter of 95 and 10 asked for, 5 are paid for and the counter ends
    // at 100. When UseAll calls again for the rest, the test above refuses. A negative counter is
    // taken as 0 here, so one call never pays for more than the limit.
    int count = std::min(use.Left(), limit - std::max(counter, 0));
    if (!use.Pay(count))
        return false;
    counter += count;
    return true;
}

void LearnAttackArt(ItemUse& use) {
    if (CountUpTo(use, use.role.mo->ajms, limits::AttackArts,
                  "攻击秘术最多可使用" + numbers::Text(limits::AttackArts) + "本"))
        Game().UpdateTopUI(true, true);
}

// The effect of a pill that allows more rounds in the fights of another realm.
ItemEffect Rounds(int MMOrpg::*rounds, std::string realm) {
    // Captures by value, because the parameters of Rounds are gone when the effect runs. Inside,
    // all is a reference, so the message shows the counter after the increase.
    return [=](ItemUse& use) {
        int& all = (*use.role.mo).*rounds;
        if (CountUpTo(use, all, limits::Rounds, realm + "战斗回合数已经达到上限" + numbers::Text(limits::Rounds)))
            use.Say("使用成功，当前" + realm + "战斗回合数为:" + numbers::Text(all));
    };
}

ItemEffect Bottle(int pills) {
    return [pills](ItemUse& use) {
        constexpr auto pill = "阴阳玄龙丹";
        Trade trade;
        // Opens all bottles at once: 3 bottles of 10 give 30 pills. The product is made in double,
        // so it can't overflow an int before ToInt converts it.
        trade.Give(pill, numbers::ToInt(static_cast<double>(pills) * use.Left()));
        // The pills travel with the payment as a trade. The message names the content of one
        // bottle, however many were opened.
        if (use.Pay(use.Left(), std::move(trade)))
            use.Say("使用成功，得到" + numbers::Text(pills) + "颗" + pill);
    };
}

// ---- what only one year brings

struct YearBuff {
    const char* name;
    int MMOrpg::*counter;
    // Null leaves the percentage out of the message, as for the tiger year.
    const char* percent = nullptr;
};
// From the lowest grade up.
constexpr YearBuff RabbitYear[] = {
    {"兔年专属[普通]", &MMOrpg::TN1, "10"}, {"兔年专属[稀有]", &MMOrpg::TN2, "15"},
    {"兔年专属[传说]", &MMOrpg::TN3, "20"}, {"兔年专属[史诗]", &MMOrpg::TN4, "25"},
    {"兔年专属[唯一]", &MMOrpg::TN5, "30"}, {"兔年专属[神话]", &MMOrpg::TN6, "37"},
    {"兔年专属[超脱]", &MMOrpg::TN7, "45"},
};
constexpr YearBuff TigerYear[] = {
    {"虎年专属[稀有]", &MMOrpg::HN1}, {"虎年专属[传说]", &MMOrpg::HN2}, {"虎年专属[史诗]", &MMOrpg::HN3}};
using Grades = std::span<const YearBuff>;

// Gives the role the first of these grades, unless it holds one of them already. Only the highest that a role holds
// counts.
void TakeBuff(ItemUse& use, Grades grades) {
    for (const YearBuff& held : grades)
        if ((*use.role.mo).*held.counter >= 1)
            return Game().ShowTip(std::string("你已经有") + held.name + "BUFF\n同一年的专属不叠加，只算最高的一档");
    // The first of the span is the grade of the item being used; the others are the higher ones
    // that would make it pointless.
    const YearBuff& buff = grades.front();
    if (!use.Pay(1))
        return;
    numbers::AddSaturating((*use.role.mo).*buff.counter, 1);
    Game().UpdateTopUI(true, true);
    std::string name = buff.name;
    use.Say("使用成功，获得" + name + "BUFF" +
            (buff.percent ? "，" + name + "增加角色攻防血" + buff.percent + "%" : ""));
}

void AddConsumables(ItemEffects& effects) {
    for (const Food& food : Foods)
        effects[food.name] = [&food](ItemUse& use) { Eat(use, food); };
    // Each grade gets the span from itself to the top. The span of 兔年专属[稀有] starts at 稀有, so a
    // role that holds only 普通 can still take it, while one with 传说 can't. The years are separate
    // and don't block each other.
    for (Grades year : {Grades(RabbitYear), Grades(TigerYear)})
        for (Grades grades = year; !grades.empty(); grades = grades.subspan(1))
            effects[grades.front().name] = Once([grades](ItemUse& use) { TakeBuff(use, grades); });
    effects["神行の散"] = Once(FightFast);
    effects["五行潜能丹"] = Once(RaisePotential);
    effects["三纹清灵丹"] = RaiseExpCap;
    effects["攻击秘术"] = LearnAttackArt;
    effects["玄灵丹"] = Rounds(&MMOrpg::HJRound, "幻境");
    effects["天灵丹"] = Rounds(&MMOrpg::soarCount, "仙界");
    // Never pays, so the item stays in the bag and UseItem returns false.
    effects["藏天丹"] = [](ItemUse&) { Game().ShowTip("神装兑换不限次数，不用重置"); };
    effects["10颗阴阳玄龙丹"] = Bottle(10);
    effects["50颗阴阳玄龙丹"] = Bottle(50);
}

const RegisteredEffects registered{AddConsumables};
}
