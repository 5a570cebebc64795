#pragma once
#include <chrono>
#include <deque>
#include <mutex>
#include <string>
#include <unordered_map>

// How often one address may do something, such as give a wrong password, before it has to wait.
class AddressLimit {
public:
    AddressLimit(int most, std::chrono::minutes within) : most(most), within(within) {}

    bool Reached(const std::string& address);
    // Counts one more time. False when the address had none left.
    bool Take(const std::string& address);

private:
    using Clock = std::chrono::steady_clock;
    void ForgetOld();

    const int most;
    const std::chrono::minutes within;
    std::mutex guard;
    std::unordered_map<std::string, int> taken;
    std::deque<std::pair<Clock::time_point, std::string>> firstTimes;
};
