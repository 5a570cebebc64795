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
    // "2026-01-05 10:00:00" as a clock in China shows it, or a step: +1d, -2h, +30m, +45s. False when it is neither.
    bool Set(std::string_view time);

private:
    Database& database;
    std::atomic<std::int64_t> ahead;
};
