/*
 * Holds what two merchants sell and carries out their exchanges. BatchOf turns a button into a
 * number of goods, SwapsOf prices the list for that batch, and MakeSwap checks and settles one
 * line of it. Prices are doubles, so that a large batch can exceed an int and still be compared
 * with the limit.
 */
#include "shop/Exchanges.h"
#include "engine/Numbers.h"
#include "model/MovedCounts.h"
#include "model/Player.h"
#include "model/Trade.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>
#include <limits>

const Exchange StoneShop{
    .title = "魔石商人",
    .material = "小魔石",
    .leastMaterial = 50,
    .priceRisePerRebirth = 0.25F,
    .early = {{"卷轴·九级速度", 1500},
              {"门派邀请函", 200},
              {"防爆符", 15},
              {"卷轴·强化12", 72},
              {"刻铭符", 45},
              {"宝石合成符", 5},
              {"重铸石", 6}},
    .always = {{"六级原石", 25}, {"棉布4级", 10}, {"棉布5级", 25}},
};

const Exchange SuperBook{
    .title = "天书商人",
    .material = "天罚残页",
    .leastMaterial = 150,
    .priceRisePerRebirth = 0,
    .early = {{"心法·七星卷", 150},
              {"心法·阴阳卷", 188},
              {"心法·战神图录", 233},
              {"技能·天罚", 1000},
              {"技能·越战越勇", 1600},
              {"卷轴·强化13", 300},
              {"卷轴·强化14", 500},
              {"卷轴·强化15", 900}},
    .always = {{"青龙宝珠", 3}, {"白虎宝珠", 3}, {"朱雀宝珠", 3}, {"玄武宝珠", 3}},
};

namespace {
constexpr float LateLevel = 350;
constexpr int SwapSource = 29;
}

bool HasLargeBatches(const Player& role) {
    return role.level > LateLevel;
}

int BatchOf(const Player& role, int button) {
    constexpr int Factor = 10'000;
    // For a role above level 350 the button 10 means 100,000 and 1000 means 10,000,000, while 1
    // and 10000 keep their value.
    return HasLargeBatches(role) && button > 1 && button < Factor ? button * Factor : button;
}

std::vector<Swap> SwapsOf(const Player& role, const Exchange& exchange, int batch) {
    // With `rb` 1, a rise of 0.25 and a batch of 1 the factor is 1.25, so a price of 25 becomes
    // 31.25 and is cut to 31. The cut comes after multiplying by the batch. A negative `rb` counts
    // as 0.
    double factor =
        (1 + static_cast<double>(exchange.priceRisePerRebirth) * std::max(0, static_cast<int>(role.rb))) * batch;
    std::vector<Swap> swaps;
    auto offer = [&](const std::vector<Exchange::Good>& goods) {
        for (auto [name, price] : goods)
            swaps.push_back({name, batch, std::trunc(factor * price)});
    };
    if (role.level < LateLevel || role.cardB)
        offer(exchange.early);
    offer(exchange.always);
    return swaps;
}

bool CheckPriceLimit(const Swap& swap) {
    bool payable = swap.price <= std::numeric_limits<int>::max();
    if (!payable)
        Game().ShowTip("单次购买物品消耗的货币不能超过20亿，请将数量减小一个等级再尝试");
    return payable;
}

bool IsRationed(const Swap& swap) {
    return swap.good == "卷轴·九级速度";
}

// Takes the swap by value, since a rationed one is cut down to a single piece here without
// changing the caller's line.
bool MakeSwap(Player& role, const Exchange& exchange, Swap swap) {
    World& world = Game();
    if (!CheckPriceLimit(swap))
        return false;
    if (IsRationed(swap)) {
        // A batch of 10 for 15,000 becomes one for 1,500. The right side is worked out from the
        // old values before `swap` is overwritten.
        swap = {swap.good, 1, std::trunc(swap.price / swap.batch)};
        world.ShowTip("此物品限购三次，剩余次数：" + numbers::Text(role.log->nineSpeed));
        if (role.log->nineSpeed < 1)
            return false;
    }
    auto what = [&](double count) { return "兑换【" + swap.good + "*" + numbers::Text(count) + "】"; };
    auto price = [&](double count) { return exchange.material + ("*" + numbers::Text(count)); };
    if (double held = role.bag.Count(exchange.material); held < swap.price) {
        world.ShowTip(what(swap.batch) + "需要\n" + price(swap.price) + "/" + numbers::WholeText(held));
        return false;
    }
    // Asked before the trade is settled, because settling changes the bag; the number is for the
    // message.
    double added = AddedCount(role, swap.good, swap.batch);
    Trade trade;
    trade.Take(exchange.material, swap.price);
    trade.Give(swap.good, swap.batch);
    if (!trade.Settle(SwapSource))
        return false;
    // Takes off 1 for the rationed good and 0 for others. It comes after Settle, so a failed trade
    // costs no turn, and before SaveGame, so the save has the new number.
    role.log->nineSpeed -= IsRationed(swap);
    world.ShowRollTip(what(added) + "成功，消耗" + price(TakenCount(swap.price)));
    world.SaveGame(false);
    return true;
}
