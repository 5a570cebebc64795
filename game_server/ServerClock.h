#pragma once
#include "game_server/Database.h"
#include <atomic>
#include <string_view>

// The time that all players go by. It runs with the machine's clock, and may be set ahead or back, so that a weekly
// event can be tried on any day; that stays so over a restart.
class ServerClock {
public:
    explicit ServerClock(Database& database);

    std::int64_t Now() const; // seconds since 1970
    // From now on it moves only when it is set, so that a run can be repeated. Not kept over a restart.
    void Stand() { standsAt = Machine(); }
    // "2026-01-05 10:00:00" as a clock in China shows it, or a step: +1d, -2h, +30m, +45s. False when it is neither.
    bool Set(std::string_view time);

private:
    std::int64_t Machine() const;

    Database& database;
    std::atomic<std::int64_t> ahead;
    std::atomic<std::int64_t> standsAt = 0; // 0 while it runs
};
