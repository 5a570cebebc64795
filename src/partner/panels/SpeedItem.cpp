/*
 * Runs the whole game faster for a time: Begin raises speedIn and the clock's scale, the countdown
 * shows what is left, and RevertSpeed undoes both.
 */
#include "partner/panels/SpeedItem.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "model/World.h"
#include "partner/Words.h"
#include "partner/panels/Page.h"

namespace partner {
namespace {
constexpr auto Display = "TopUI/Speed";
const Registered<SpeedItem> registered{"SpeedItem"};
}

void SpeedItem::Begin(int speed, int realSeconds) {
    ThePartner().speedIn = true;
    Clock::SetScale(static_cast<float>(speed)); // not through Game(): the partner's fights would refuse it
    Run(CountDown(speed, realSeconds));
}

bool SpeedItem::AllowsTab(const std::string&) {
    // An empty refusal lets the player go to the other tab.
    return !ThePartner().Refuses(ThePartner().speedIn ? "界王拳道具正在生效中，请等待效果结束再尝试" : "");
}

Task SpeedItem::CountDown(int speed, int realSeconds) {
    for (int left = realSeconds; left > 0; left--) {
        OnScreen(Display).SetText(Text(speed) + "倍 " + DateTime::FromSeconds(left).Format("mm:ss"));
        // Counted in real seconds, since the game's own clock is the one being hurried; 60 lasts a
        // minute at any speed.
        co_await RealSeconds(1);
    }
    RevertSpeed();
}

void SpeedItem::RevertSpeed() {
    OnScreen(Display).SetText("");
    Game().SetTime(1);
    ThePartner().speedIn = false;
    ThePartner().world.ShowToast("释放完毕");
    ThePartner().RefreshAndSave();
}

}
