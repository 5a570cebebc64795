/*
 * Connects the ranking to its page and to the daily sign-in. ResetDay uploads the entry without
 * the page being opened, while Fetch and Fill only read and show.
 */
#include "online_events/DeifyRank.h"
#include "model/World.h"
#include "shell/Panel.h"
#include "shell/StandingsView.h"

using namespace deification;

namespace {
const Registered<DeifyRank> registered{"DeifyRank"};
}

void DeifyRank::ResetDay() {
    // The upload runs in the panel's own queue, so it can't overlap with a read by the page.
    DeifyRank& panel = *OnCanvas("Fight/CityPanel/DeifyRank").Get<DeifyRank>();
    if (AllMet(UploadConditions(Entrant::Current())))
        panel.Enqueue(panel.Upload());
}

void DeifyRank::Start() {
    OnClick("ExChange", [] { Game().ShowTip("每天签到时会自动上传"); });
}

Task DeifyRank::Upload() {
    co_await db.Write({}, Enter);
}

Task DeifyRank::Fetch() {
    // Looking takes level 350, whereas an entry of one's own takes 500.
    if (!LevelAtLeast(Entrant::Current(), 350).met)
        co_return Game().ShowTip("350级以上才可以参加此活动");
    co_await db.Read();
}

void DeifyRank::Fill() {
    Entrant me = Entrant::Current();
    Conditions conditions = UploadConditions(me);
    conditions.push_back(ListingCondition(me.role.ce2));
    ShowConditions(conditions);
    // The conditions need no record and show at once; the list waits for a first copy.
    if (db)
        node.GetBelow<StandingsView>()->Set(Rank(*db, me));
}
