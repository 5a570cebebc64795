#pragma once
#include "shell/Panel.h"

namespace partner {

// A running speed item. It hurries the whole game, so it keeps the player on the partner's screen. Its object is never
// hidden, since that would end the countdown.
class SpeedItem : public Panel {
public:
    void Begin(int speed, int realSeconds);
    bool AllowsTab(const std::string& tab) override;

private:
    Task CountDown(int speed, int realSeconds);
    void RevertSpeed();
};

}
