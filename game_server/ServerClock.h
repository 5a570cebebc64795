#pragma once
#include "game_server/Database.h"
#include <atomic>
#include <functional>
#include <mutex>
#include <string_view>

// The two clocks of a machine, in seconds. The one it shows may be wrong, and be put right; the other only runs on,
// also while the machine sleeps.
struct MachineTime {
    std::int64_t shown, running;

    static MachineTime Now();
};

// The time that all players go by. It runs with the machine's clock, and may be set ahead or back, so that a weekly
// event can be tried on any day; that stays so over a restart.
class ServerClock {
public:
    explicit ServerClock(Database& database, std::function<MachineTime()> machine = MachineTime::Now);

    std::int64_t Now() const; // seconds since 1970
    // Whether it may soon be put right: in the ten minutes after the machine's clock has jumped, and in those after the
    // server's start when it is earlier than `known`, a time that has been. What an operator has set is never in doubt.
    bool IsInDoubt(std::int64_t known);
    // From now on it moves only when it is set, so that a run can be repeated. Not kept over a restart.
    void Stand() { standsAt = Machine(); }
    // "2026-01-05 10:00:00" as a clock in China shows it, or a step: +1d, -2h, +30m, +45s. False when it is neither.
    bool Set(std::string_view time);

private:
    std::int64_t Machine() const;
    void Doubt(std::int64_t seconds); // the machine's clock, from now on

    Database& database;
    std::function<MachineTime()> machine;
    std::atomic<std::int64_t> ahead;
    std::atomic<std::int64_t> standsAt = 0; // 0 while it runs

    std::mutex watching; // of what follows
    std::int64_t lead;   // of the machine's shown clock over its running one; a jump changes it
    std::int64_t doubtEnds;
    bool jumped = false;
};
