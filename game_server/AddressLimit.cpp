/*
 * Keeps one count for each address, from its first Take until `within` has passed, and then
 * forgets it whole. The public methods lock the guard and call ForgetOld before they look.
 */
#include "game_server/AddressLimit.h"
#include <algorithm>

bool AddressLimit::IsReached(const std::string& address) {
    std::lock_guard lock(guard);
    ForgetOld();
    auto found = taken.find(address);
    return found != taken.end() && found->second >= most;
}

bool AddressLimit::Take(const std::string& address, std::int64_t amount) {
    std::lock_guard lock(guard);
    ForgetOld();
    auto [count, isFirst] = taken.try_emplace(address, 0);
    if (isFirst)
        firstTimes.emplace_back(Clock::now(), address);
    if (count->second + amount > most)
        return false;
    count->second = std::max<std::int64_t>(count->second + amount, 0);
    return true;
}

// Needs the guard held. Take appends in order of time, so the loop may stop at the first young
// entry.
void AddressLimit::ForgetOld() {
    for (; !firstTimes.empty() && Clock::now() - firstTimes.front().first > within; firstTimes.pop_front())
        taken.erase(firstTimes.front().second);
}
