#pragma once
#include <chrono>
#include <map>
#include <mutex>
#include <string>

// Slows down whoever tries passwords: after some wrong ones an address has to wait.
class LoginGuard {
public:
    static constexpr int MostWrong = 20;
    static constexpr std::chrono::minutes Window{10};

    bool MustWait(const std::string& address);
    void Wrong(const std::string& address);

private:
    struct Attempts {
        int wrong = 0;
        std::chrono::steady_clock::time_point since;
    };
    void ForgetOld();

    std::mutex guard;
    std::map<std::string, Attempts> byAddress;
};
