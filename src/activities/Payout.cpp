#include "activities/Payout.h"
#include "model/Player.h"
#include "model/World.h"

void Payout::Give(const Rewards& rewards) {
    for (const auto& [name, count] : rewards)
        AddTo(goods, name, count);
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
