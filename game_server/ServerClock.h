#pragma once
#include "game_server/Database.h"
#include <atomic>
#include <functional>
#include <mutex>
#include <string_view>

// The two clocks of a machine, in seconds. The displayed one may be wrong and get corrected; the other only ever runs
// on, even while the machine sleeps.
struct MachineTime {
    std::int64_t shown, running;

    static MachineTime Now();
};

// The time that all players go by. It runs with the machine's clock, and may be set ahead or back, so that a weekly
// event can be tried on any day; this outlasts a restart.
class ServerClock {
public:
    explicit ServerClock(Database& database, std::function<MachineTime()> machine = MachineTime::Now);

    std::int64_t Now() const; // seconds since 1970
    // Whether the clock may be wrong and corrected soon: for ten minutes after this has noticed a jump of the machine's
    // clock, or after the server's start if it shows an earlier time than `known`, which has certainly passed. A time
    // set by an operator is never in doubt.
    bool IsInDoubt(std::int64_t known);
    // Stops the clock. It then moves only when it is set, so that a run can be repeated; a restart lets it run again.
    void Stand() { standsAt = Machine(); }
    // Sets the clock to "2026-01-05 10:00:00" as a clock in China shows it, or by a step: +1d, -2h, +30m, +45s. Returns
    // false when `time` is neither, or is out of range.
    bool Set(std::string_view time);

private:
    std::int64_t Machine() const;
    void Doubt(std::int64_t seconds); // doubts the machine's clock for that long from now on

    Database& database;
    std::function<MachineTime()> machine;
    std::atomic<std::int64_t> ahead;
    std::atomic<std::int64_t> standsAt = 0; // 0 while it runs

    std::mutex watching; // guards what follows
    std::int64_t lead;   // by how much the machine's displayed clock is ahead of its running one; a jump changes it
    std::int64_t doubtEnds;
    bool jumped = false;
};
