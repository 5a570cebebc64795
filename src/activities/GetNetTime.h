#pragma once
#include "shell/Panel.h"

// The turn of the days by the server's clock. It sits on the main camera.
class GetNetTime : public Panel {
public:
    static inline GetNetTime* instance = nullptr;

    void Created() override { instance = this; }
    void Enter() override { DecryptTimer(); }
    void Destroyed() override;

    // Pays the role for the time since it was last saved, and greets the player. Once, when the role enters.
    void DecryptTimer();
    // The daily sign-in, as the player asks for it, and the thing itself.
    void SignButton();
    void Sign();

private:
    void WelcomeBack(std::int64_t seconds, const std::string& exit);
    void WelcomeNewcomer();
};
