/*
 * Collects rewards, messages and later changes in memory, and pays them out in Settle. The goods
 * go first, as one gift; the steps run only if that succeeds, in the order in which they were
 * added.
 */
#include "activities/Payout.h"
#include "model/Player.h"
#include "model/World.h"
#include <algorithm>

void Payout::Give(const Rewards& rewards) {
    for (const auto& [name, count] : rewards)
        AddTo(goods, name, count);
}

void Payout::GiveAndTell(const Rewards& rewards, const std::string& lead) {
    Give(rewards);
    for (const Reward& reward : rewards)
        Say(lead + RewardsText({reward}));
}

void Payout::GiveAndLog(const Rewards& rewards, const std::string& lead) {
    Give(rewards);
    for (const Reward& reward : rewards)
        Log(lead + RewardsText({reward}));
}

void Payout::Say(std::string toast) {
    Then([toast = std::move(toast)] { Game().ShowRollTip(toast); });
}

void Payout::Log(std::string toast) {
    // The switch is read now, not when the payout is settled.
    if (Player::current->xo->log)
        Say(std::move(toast));
}

void Payout::Then(std::function<void()> step) {
    steps.push_back(std::move(step));
}

void Payout::LeaveOutWhatIsFull() {
    // Goods added after this call go unchecked. A stack that would land exactly on the limit stays
    // in.
    auto full = std::ranges::stable_partition(goods, [](const Reward& reward) {
        return Player::current->bag.Count(reward.name) + reward.count <= Knapsack::LargestStack;
    });
    if (full.empty())
        return;
    // The list is written before the erase below, since full points into goods.
    Then([left = RewardsText({full.begin(), full.end()}, "\n")] {
        Game().ShowTipALL("数量已达上限，这次没有领到：\n" + left + "\n下次记得先用掉一些");
    });
    goods.erase(full.begin(), full.end());
}

bool Payout::Settle(int source) const {
    if (!GiftOf(goods).Settle(source))
        return false;
    for (const auto& step : steps)
        step();
    return true;
}
