#pragma once
#include "engine/Component.h"

// The turn of the days by the server's clock. It sits on the main camera.
class GetNetTime : public Component {
public:
    static inline GetNetTime* instance = nullptr;
    static constexpr auto timeformat = "yyyy-MM-dd HH:mm"; // of dates in messages and of the exit time

    void Created() override { instance = this; }
    void Destroyed() override;

    // Pays the role for the time since it was last saved, and greets the player. Once, when the role enters.
    void DecryptTimer();
    // The daily sign-in.
    void Sign();

private:
    void WelcomeBack(std::int64_t seconds, const std::string& exit);
    void WelcomeNewcomer();
};
