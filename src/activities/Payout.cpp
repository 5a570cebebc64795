#include "activities/Payout.h"
#include "model/Player.h"
#include "model/World.h"
#include <algorithm>

void Payout::Give(const Rewards& rewards) {
    for (const Reward& reward : rewards)
        if (auto same = std::ranges::find(goods, reward.name, &Reward::name); same != goods.end())
            same->count += reward.count;
        else
            goods.push_back(reward);
}

void Payout::GiveAndTell(const Rewards& rewards, const std::string& lead) {
    Give(rewards);
    for (const Reward& reward : rewards)
        Say(lead + Listed({reward}));
}

void Payout::GiveAndLog(const Rewards& rewards, const std::string& lead) {
    Give(rewards);
    for (const Reward& reward : rewards)
        Log(lead + Listed({reward}));
}

void Payout::Say(std::string toast) {
    Then([toast = std::move(toast)] { Game().ShowRollTip(toast); });
}

void Payout::Log(std::string toast) {
    if (Player::current->xo->log)
        Say(std::move(toast));
}

void Payout::Then(std::function<void()> step) {
    steps.push_back(std::move(step));
}

bool Payout::Settle(int source) const {
    if (!GiftOf(goods).Settle(source))
        return false;
    for (const auto& step : steps)
        step();
    return true;
}
