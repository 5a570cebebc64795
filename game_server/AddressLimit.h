#pragma once
#include <chrono>
#include <cstdint>
#include <deque>
#include <mutex>
#include <string>
#include <unordered_map>

// How much one address may do of something, such as give wrong passwords or store bytes, before it has to wait.
class AddressLimit {
public:
    AddressLimit(std::int64_t most, std::chrono::minutes within) : most(most), within(within) {}

    bool IsReached(const std::string& address);
    // Counts `amount`. Returns false, and counts nothing, when the address hasn't that much left. A negative amount
    // gives back.
    bool Take(const std::string& address, std::int64_t amount = 1);

private:
    using Clock = std::chrono::steady_clock;
    void ForgetOld();

    const std::int64_t most;
    const std::chrono::minutes within;
    std::mutex guard;
    std::unordered_map<std::string, std::int64_t> taken;
    std::deque<std::pair<Clock::time_point, std::string>> firstTimes;
};
