#pragma once
#include "engine/Component.h"
#include "online_events/Entrant.h"
#include <deque>

struct Foe;

// The page of an online event. What it asks of the server happens one thing after the other, so that no old answer
// overtakes a write, and goes on when the player leaves the page.
class EventPanel : public Component {
public:
    void Shown() override;
    void Update() override;
    void Destroyed() override { Tasks::Stop(&errands); }

protected:
    // Most times nothing has changed, and the press that asked would seem to have been missed.
    static constexpr auto RankRefreshed = "排行已经刷新";

    // Reads the record, each time the page is shown and when a new day finds it open.
    virtual Task Fetch() = 0;
    // Shows what is known: at once, and after every errand.
    virtual void Fill() = 0;

    // False when too many wait already.
    bool Do(Task errand);
    // The same for a prize. A second press before the answer counts for nothing, or "nothing to claim" would hide it.
    void Collect(Task reward);

    // For a page with "conditions.xml", and one with "boss-banner.xml".
    void ShowConditions(const Conditions& conditions);
    void ShowBoss(const Foe& boss, const std::string& state);
    // An attack button serves one press in each start of the game. `next` is when the boss can be struck again, "" for
    // at once.
    void ShowAttack(std::string_view button, bool pressed, const Conditions& conditions, std::string_view next);

private:
    Task Work();
    Task Answer(Task reward);

    std::deque<Task> errands; // that wait
    bool collecting = false;  // a prize is among those that run or wait
    int day = 0;              // that the page speaks of: at midnight "明日" has come
    int fetched = 0;          // the day on which it last asked for its record
};
