#include "activities/NewDay.h"
#include "challenges/DreamRealms.h"
#include "challenges/SkyTower.h"
#include "engine/Numbers.h"
#include "model/BlackMarket.h"
#include "model/Calendar.h"
#include "model/Player.h"
#include "model/World.h"
#include "online_events/Raids.h"
#include "online_events/Twilight.h"
#include "shop/Merchants.h"
#include <algorithm>

namespace {

void ResetFights(Player& role) {
    role.ResetCopy();
    role.ResetSecret();
    role.SetAlreadyenergy(0);
    role.log->SetMaxbuyfood(0); // purchases that get dearer through the day
    role.mo->clear = true;      // the immortal realm can be swept again
}

void ResetChallenges(Player& role) {
    constexpr int DreamSweeps = 70, GridResets = 10, FreeGridResets = 5;
    constexpr float GridResetsPerVipLevel = 2.33F;
    role.skycount = tower::TriesPerDay;
    role.mo->HJcount = DreamSweeps;
    for (const dreams::Realm& realm : dreams::Realms)
        (*role.log).*realm.current = 0;
    role.activity.maxnineCount = GridResets + numbers::ToInt(static_cast<float>(role.Vip()) * GridResetsPerVipLevel);
    role.activity.ninefrontfreencount = FreeGridResets;
}

void ResetGuildAndTwilight(Player& role) {
    role.log->battleGang = 2; // allows three fights: the last one begins at 0
    role.log->donate = false;
    role.mo->GDay = role.mo->GWL1 = 0; // the festival's 威力值 and its reward
    role.log->battleHH = twilight::FurtherAttacksPerSignIn;
    role.activity.overloadreward = true;
}

void ResetGifts(Player& role) {
    role.magicevent = BoxWaits;
    role.cdk = true;           // the daily welfare can be claimed
    role.log->canClick = true; // the role can worship in the hall of fame
}

// Nothing reads these fields any more, but saves contain them.
void ResetObsoleteFields(Player& role) {
    role.exchangeE = true;
    role.mo->cly = false;
    role.log->hhr.clear();
}

void ResetBySignDay(LogSetting& log) {
    if (log.signCount % 5 == 0)
        log.clearBag = true; // the forge's recycling is open
    if (log.signCount % 30 != 0)
        return;
    log.card30 = log.card60 = 0;
    log.gcd3 = 1; // the number of the next claim at the guild's boss
    Game().ShowRollTip("<color=red>月卡购买次数已经重置，可继续购买</color>");
}

void RefillBlackMarket(Player& role) {
    constexpr int OrdinaryRefill = 30;
    int refill = BlackMarketRefill(role);
    role.shtc = std::min(role.shtc + refill, BlackMarketCap(role));
    Game().ShowRollTip("<color=red>黑市购买次数已经重置，可继续购买</color>");
    if (refill > OrdinaryRefill)
        Game().ShowRollTip("当前黑市次数最大为 " + numbers::Text(refill) + " 次");
}

void ResetByWeekday(Player& role, DateTime now) {
    LogSetting& log = *role.log;
    if (WorldBossInvades(now))
        log.bossCopy3 = "1"; // the twilight prize has its extras again
    if (WeekdayOf(now) == Weekday::Friday)
        log.ol.clear(); // the days on which the twilight prize was claimed
    if (WeekdayOf(now) != Weekday::Sunday)
        return;
    constexpr int RaidRewards = 3, RaidsToJoin = 8;
    raids::SetOwnRaid(log, nullptr);
    log.bcCount = RaidRewards;
    log.bcHelp = RaidsToJoin;
    RefillBlackMarket(role);
}

}

void ResetDay(Player& role, const std::string& day) {
    role.log->signlist.push_back(day);
    role.log->signCount = role.GetSignt();
}

void ResetCount(Player& role, DateTime now) {
    ResetFights(role);
    ResetChallenges(role);
    ResetGuildAndTwilight(role);
    ResetGifts(role);
    ResetObsoleteFields(role);
    ResetBySignDay(*role.log);
    ResetByWeekday(role, now);
}
