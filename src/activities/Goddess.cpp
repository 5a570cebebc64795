/*
 * Redraws the window from the current role each time it is shown and after its button is pressed.
 * The press passes the streak's claim to AddActiveProp before the redraw, so the text, the day
 * sockets, the button and the taken mark are worked out anew instead of being kept here.
 */
#include "activities/Streak.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "shell/MarkerComponents.h"
#include "shop/RewardCards.h"

namespace {
constexpr auto Promise = "连续签到七天可获得105神装一件\n发放兑换的材料至背包中";

// The window 连续登陆, with the reward for seven sign-ins in a row.
class Goddess : public ClosesWithPage {
public:
    void Start() override;
    void Shown() override { Init(); }
    void TabChosen(const std::string&) override { node.Hide(); }

private:
    void Init();
};

std::string Words(const Player& role, const Streak& streak) {
    // One entry of signlist isn't counted: four entries read as day 3. The signed size makes an
    // empty list -1 instead of a huge number.
    if (auto made = std::ssize(role.log->signlist) - 1; made < StreakDays)
        return Promise + ("\n当前签到第" + numbers::Text(static_cast<int>(made)) + "天");
    if (streak.days < StreakDays)
        return streak.claim.refusal;
    return IsTaken(role, streak.claim) ? Promise : "经过坚持不懈的签到\n终于获得了无所不能的力量！！";
}

void Goddess::Start() {
    OnClick("Button", [this] {
        AddActiveProp(*Player::current, StreakOf(*Player::current).claim);
        Init();
    });
}

void Goddess::Init() {
    const Player& role = *Player::current;
    Streak streak = StreakOf(role);
    SetText("Text", Words(role, streak));
    for (int day = 1; day <= StreakDays; day++)
        Layouter::SetStyles(At("Day" + numbers::Text(day)), day <= streak.days ? "socket chosen" : "socket");
    ShowRewards(At("Goods"), streak.claim.rewards);
    Show("Button", IsDue(role, streak.claim));
    Show("Taken", IsTaken(role, streak.claim));
}

const Registered<Goddess> registered{"Goddess"};
}
