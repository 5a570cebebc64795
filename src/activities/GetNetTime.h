#pragma once
#include "shell/Panel.h"

struct SignedIn;

// Pays for the time away, and holds the daily sign-in, which begins the role's new day. It sits on the main camera.
class GetNetTime : public Panel {
public:
    static inline GetNetTime* instance = nullptr;

    void Created() override { instance = this; }
    void Enter() override { DecryptTimer(); }
    void Destroyed() override;

    // Pays the role for the time since it was last saved, and greets the player. Called once, when the role enters.
    void DecryptTimer();
    // Makes the daily sign-in when its button on the role's page is pressed.
    void SignButton();
    // Makes the daily sign-in from the settings: asks the server even if today's seems to have been made.
    void Sign();

private:
    void WelcomeBack(std::int64_t seconds, const std::string& exit);
    void WelcomeNewcomer();
    Task SignAndCheckVersion();
    Task Sign2();
    void ShowReceipt(const SignedIn& day);
    // Uploads the role's entry in the rankings and asks for its places, by which the next sign-in pays.
    Task UpdateRankings();
};
