/*
 * Counts wrong passwords by address under one mutex. An address must wait from its 20th until its
 * window, which starts at the first, is over.
 */
#include "game_server/LoginGuard.h"

bool LoginGuard::MustWait(const std::string& address) {
    std::lock_guard lock(guard);
    ForgetOld();
    auto found = byAddress.find(address);
    return found != byAddress.end() && found->second.wrong >= MostWrong;
}

void LoginGuard::Wrong(const std::string& address) {
    std::lock_guard lock(guard);
    auto [found, isNew] = byAddress.try_emplace(address);
    if (isNew)
        found->second.since = std::chrono::steady_clock::now();
    found->second.wrong++;
}

// Expects the caller to hold the lock.
void LoginGuard::ForgetOld() {
    auto now = std::chrono::steady_clock::now();
    std::erase_if(byAddress, [&](const auto& entry) { return now - entry.second.since > Window; });
}
