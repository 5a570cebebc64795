#include "game_server/AddressLimit.h"

bool AddressLimit::Reached(const std::string& address) {
    std::lock_guard lock(guard);
    ForgetOld();
    auto found = taken.find(address);
    return found != taken.end() && found->second >= most;
}

bool AddressLimit::Take(const std::string& address) {
    std::lock_guard lock(guard);
    ForgetOld();
    int& count = taken[address];
    if (count >= most)
        return false;
    if (count++ == 0)
        firstTimes.emplace_back(Clock::now(), address);
    return true;
}

void AddressLimit::ForgetOld() {
    for (; !firstTimes.empty() && Clock::now() - firstTimes.front().first > within; firstTimes.pop_front())
        taken.erase(firstTimes.front().second);
}
