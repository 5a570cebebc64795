#include "engine/Numbers.h"
#include "inventory/ItemUse.h"
#include "model/Food.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>

namespace {
// ---- food

struct Food {
    const char* name;
    int source;
};
constexpr Food Foods[] = {{"面包", 128},     {"汉堡", 129},     {"炒面", 130},   {"煎饼", 131},
                          {"烧鸡", 132},     {"牛排", 133},     {"蛋炒饭", 134}, {"咖喱饭", 135},
                          {"青椒肉丝", 136}, {"鱼香肉丝", 137}, {"粽子", 138},   {"饺子", 138}};

void Eat(ItemUse& use, const Food& food) {
    Player& role = use.role;
    if (role.FullEnergy())
        return;
    float energy = FoodEnergy(food.name, role);
    // Nobody eats on when there is no room left.
    int portions = numbers::ToInt(std::ceil((role.Maxenergy() - role.Energy()) / energy));
    portions = std::clamp(portions, 1, use.Left());
    if (!use.Pay(portions))
        return;
    role.AddEnergy(static_cast<double>(energy) * portions, food.source);
    use.Say("恢复精力" + numbers::Whole(energy) + "点");
}

// ---- speed

void FightFast(ItemUse& use) {
    if (!use.Pay(1))
        return;
    use.role.quickFight = true;
    use.Say("使用成功，战斗速度大幅提升");
}

// ---- pills

void RaisePotential(ItemUse& use) {
    constexpr int most = 70, told = 10;
    int eaten = use.role.fiveP;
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
    constexpr float most = 50, each = 0.1F;
    float& factor = use.role.mo->maxExp;
    if (factor >= most)
        return Game().ShowTip("最多可使用500颗");
    int count = use.Left();
    if (!use.Pay(count))
        return;
    factor += each * static_cast<float>(count);
    use.role.CountMaxExp();
    use.Say("使用成功，当前累计增加经验上限共" + numbers::Whole(factor * 100 - 100) + "%\n最多可使用500颗增加5000%");
}

void LearnAttackArt(ItemUse& use) {
    int count = use.Left();
    if (!use.Pay(count))
        return;
    numbers::Raise(use.role.mo->ajms, count);
    Game().UpdateTopUI(true, true);
}

// More rounds in the fights of another realm.
ItemEffect Rounds(int MMOrpg::*rounds, const char* realm) {
    return [=](ItemUse& use) {
        int count = use.Left();
        if (!use.Pay(count))
            return;
        int& all = (*use.role.mo).*rounds;
        numbers::Raise(all, count);
        use.Say(std::string("使用成功，当前") + realm + "战斗回合数为:" + numbers::Text(all));
    };
}

void AllowGodExchange(ItemUse& use) {
    if (!use.Pay(1))
        return;
    use.role.exchangeE = true;
    use.Say("神装兑换次数已经重置");
}

ItemEffect Bottle(int pills) {
    return [pills](ItemUse& use) {
        constexpr auto pill = "阴阳玄龙丹";
        Trade trade;
        trade.Give(pill, numbers::ToInt(static_cast<double>(pills) * use.Left()));
        if (use.Pay(use.Left(), std::move(trade)))
            use.Say("使用成功，得到" + numbers::Text(pills) + "颗" + pill);
    };
}

// ---- what only one year brings

struct YearBuff {
    const char* name;
    int MMOrpg::*counter;
    const char* percent = nullptr;
};
constexpr YearBuff YearBuffs[] = {
    {"兔年专属[普通]", &MMOrpg::TN1, "10"}, {"兔年专属[稀有]", &MMOrpg::TN2, "15"},
    {"兔年专属[传说]", &MMOrpg::TN3, "20"}, {"兔年专属[史诗]", &MMOrpg::TN4, "25"},
    {"兔年专属[唯一]", &MMOrpg::TN5, "30"}, {"兔年专属[神话]", &MMOrpg::TN6, "37"},
    {"兔年专属[超脱]", &MMOrpg::TN7, "45"}, {"虎年专属[稀有]", &MMOrpg::HN1},
    {"虎年专属[传说]", &MMOrpg::HN2},       {"虎年专属[史诗]", &MMOrpg::HN3},
};

void TakeBuff(ItemUse& use, const YearBuff& buff) {
    if (!use.Pay(1))
        return;
    numbers::Raise((*use.role.mo).*buff.counter, 1);
    Game().UpdateTopUI(true, true);
    std::string name = buff.name;
    use.Say("使用成功，获得" + name + "BUFF" +
            (buff.percent ? "，" + name + "增加角色攻防血" + buff.percent + "%" : ""));
}

void AddConsumables(ItemEffects& effects) {
    for (const Food& food : Foods)
        effects[food.name] = [&food](ItemUse& use) { Eat(use, food); };
    for (const YearBuff& buff : YearBuffs)
        effects[buff.name] = Once([&buff](ItemUse& use) { TakeBuff(use, buff); });
    effects["神行の散"] = Once(FightFast);
    effects["五行潜能丹"] = Once(RaisePotential);
    effects["三纹清灵丹"] = RaiseExpCap;
    effects["攻击秘术"] = LearnAttackArt;
    effects["玄灵丹"] = Rounds(&MMOrpg::HJRound, "幻境");
    effects["天灵丹"] = Rounds(&MMOrpg::soarCount, "仙界");
    effects["藏天丹"] = Once(AllowGodExchange);
    effects["10颗阴阳玄龙丹"] = Bottle(10);
    effects["50颗阴阳玄龙丹"] = Bottle(50);
}

const RegisteredEffects registered{AddConsumables};
}
