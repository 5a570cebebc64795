#pragma once
#include "shell/Panel.h"

struct SignedIn;

// The turn of the days by the server's clock. It sits on the main camera.
class GetNetTime : public Panel {
public:
    static inline GetNetTime* instance = nullptr;

    void Created() override { instance = this; }
    void Enter() override { DecryptTimer(); }
    void Destroyed() override;

    // Pays the role for the time since it was last saved, and greets the player. Once, when the role enters.
    void DecryptTimer();
    // The daily sign-in, by its button on the role's page.
    void SignButton();
    // The same from the settings, where the server is asked even when the day seems to be signed.
    void Sign();

private:
    void WelcomeBack(std::int64_t seconds, const std::string& exit);
    void WelcomeNewcomer();
    Task SignAndCheckVersion();
    Task Sign2();
    void ShowReceipt(const SignedIn& day);
    // Uploads the role's entry and asks for its places; the next sign-in pays by them.
    Task RenewPlaces();
};
