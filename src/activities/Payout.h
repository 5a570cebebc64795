#pragma once
#include "model/Rewards.h"
#include <functional>

// Goods from many quarters, with what is said and changed when they are paid. Putting it together changes nothing, so
// that the bag can be asked for all of it at once.
class Payout {
public:
    void Give(const Rewards& rewards);
    // The same, with a toast for each: the lead, its name and its count.
    void GiveAndTell(const Rewards& rewards, const std::string& lead);
    // The same, but the toasts only for a player who has asked for the detailed log.
    void GiveAndLog(const Rewards& rewards, const std::string& lead);
    void Say(std::string toast);
    void Log(std::string toast);
    void Then(std::function<void()> step);
    // Takes out the kinds of which the bag can't hold so many more, and says so at the end.
    void LeaveOutWhatIsFull();

    const Rewards& Goods() const { return goods; } // each kind once
    // Gives all, then says and does the rest in its order; or tells the player why not, and does nothing.
    bool Settle(int source) const;

private:
    Rewards goods;
    std::vector<std::function<void()>> steps;
};
