/*
 * Fills a page with the role's card and bonus facts and makes its buttons match the role's state.
 * Start binds the clicks, Shown hides the icon list and calls Fill, and Fill reads the current
 * role afresh without binding anything, so it can be repeated at will.
 */
#include "activities/DailyPay.h"
#include "activities/GetNetTime.h"
#include "engine/Layouter.h"
#include "model/Calendar.h"
#include "model/Player.h"
#include "screens/RoleFacts.h"
#include "shell/LivePanel.h"
#include "shell/ZederAvar.h"

namespace {
// The role's page of month cards and bonuses, with the button for the daily sign-in.
class BonusSummary : public LivePanel {
public:
    void Start() override;
    void Shown() override;

private:
    void Fill() override;
};

void BonusSummary::Start() {
    OnClick("Sign", [] { GetNetTime::instance->SignButton(); });
    OnClick("DayGift", [] { DayGift(*Player::current); });
    OnClick("QQ", [] { ZederAvar::instance->AddGroup(); });
}

void BonusSummary::Shown() {
    Hide("IconList");
    Fill();
}

void BonusSummary::Fill() {
    const Player& role = *Player::current;
    ShowFacts(At("Cards"), CardFacts(role));
    ShowFacts(At("State"), BonusFacts(role));
    // One answer picks both the label and the style, so the two can't disagree.
    bool signedIn = HasSignedIn(role, ServerTime());
    SetText("Sign", signedIn ? "已签到" : "签到");
    Layouter::SetStyles(At("Sign"), signedIn ? "quiet" : "action");
    Show("ViewIcon", !role.log->iconlist.empty());
    Show("QQ", ZederAvar::instance->op.HasGroupLink());
}

const Registered<BonusSummary> registered{"BonusSummary"};
}
