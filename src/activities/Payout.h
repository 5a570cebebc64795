#pragma once
#include "model/Rewards.h"
#include <functional>

// Goods from many sources, with what is said and changed when they are paid. Putting them together changes nothing, so
// that the bag can be checked for all of them at once.
class Payout {
public:
    void Give(const Rewards& rewards);
    // Gives the rewards, with a toast for each: the lead, the reward's name and its count.
    void GiveAndTell(const Rewards& rewards, const std::string& lead);
    // Gives the rewards like GiveAndTell, but shows the toasts only while the detailed log is on.
    void GiveAndLog(const Rewards& rewards, const std::string& lead);
    void Say(std::string toast);
    void Log(std::string toast);
    void Then(std::function<void()> step);
    // Drops the goods that would exceed the bag's limit for their kind, and tells the player at the end.
    void LeaveOutWhatIsFull();

    const Rewards& Goods() const { return goods; } // one entry for each kind
    // Gives all goods, then says and does the rest in order. If the goods can't be given, tells the player why, does
    // nothing else and returns false.
    bool Settle(int source) const;

private:
    Rewards goods;
    std::vector<std::function<void()>> steps;
};
