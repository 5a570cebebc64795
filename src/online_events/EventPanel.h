#pragma once
#include "engine/Component.h"
#include "online_events/Entrant.h"
#include <deque>

struct Foe;

// The page of an online event. Its requests run one after the other, so that no old answer arrives after a newer write.
// They go on when the player leaves the page.
class EventPanel : public Component {
public:
    void Shown() override;
    void Update() override;
    void Destroyed() override { Tasks::Stop(&errands); }

protected:
    // Said after a refresh. Mostly nothing has changed, and without these words the player would think that his press
    // was missed.
    static constexpr auto RankRefreshed = "排行已经刷新";

    // Reads the record, each time the page is shown and when a new day begins while it is open.
    virtual Task Fetch() = 0;
    // Shows what is known: at once, and after every errand.
    virtual void Fill() = 0;

    // Runs a request after those that wait. Returns false when too many wait already.
    bool Enqueue(Task errand);
    // Enqueues the claim of a prize. A second press before the answer is ignored: its "nothing to claim" would hide the
    // prize.
    void Collect(Task reward);

    // These two fill a page's "conditions.xml" and "boss-banner.xml".
    void ShowConditions(const Conditions& conditions);
    void ShowBoss(const Foe& boss, const std::string& state);
    // Shows the attack button, which serves one press in each start of the game. `next` is when the boss can be struck
    // again, "" for at once.
    void ShowAttack(std::string_view button, bool pressed, const Conditions& conditions, std::string_view next);

private:
    Task Work();
    Task Answer(Task reward);

    std::deque<Task> errands; // those that wait
    bool collecting = false;  // a prize is among those that run or wait
    int filledDay = 0;        // for which the page was filled: after midnight "明日" is wrong
    int fetchedDay = 0;       // the day on which it last asked for its record
};
