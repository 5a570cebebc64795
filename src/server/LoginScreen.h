#pragma once
#include <functional>
#include <string>

// What shows the login to the player.
class LoginScreen {
public:
    static inline LoginScreen* current = nullptr; // none outside the login scene

    // Shows what the game is waiting for, and how far the start has come, 0 to 1.
    virtual void ShowProgress(const std::string& what, float part) = 0;
    // Says what went wrong and offers to try again.
    virtual void ShowFailure(const std::string& reason, std::function<void()> again) = 0;
    virtual void ShowAccount(const std::string& account) = 0;
    virtual void ShowNewAccount(const std::string& account, const std::string& password) = 0;
    // Called once the notice and the save are there.
    virtual void LoggedIn() = 0;

protected:
    ~LoginScreen() = default;
};
