#include "activities/NewDay.h"
#include "challenges/SkyTower.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "model/BlackMarket.h"
#include "model/Calendar.h"
#include "model/Player.h"
#include "model/World.h"
#include "online_events/Twilight.h"
#include <algorithm>

namespace {

void ResetDaily(Player& role) {
    MMOrpg& mo = *role.mo;
    LogSetting& log = *role.log;
    role.ResetCopy();
    role.ResetSecret();
    role.SetAlreadyenergy(0);
    role.magicevent = "MAGIC";
    role.skycount = tower::TriesADay;
    role.cdk = role.exchangeE = true;
    role.activity.maxnineCount = numbers::ToInt(static_cast<float>(role.Vip()) * 2.33F) + 10;
    role.activity.ninefrontfreencount = 5;
    role.activity.overloadreward = true;
    mo.HJcount = 70;
    mo.GDay = mo.GWL1 = 0;
    mo.cly = false;
    mo.clear = true;
    log.battleGang = 2;
    log.battleHH = twilight::AttacksASignIn;
    log.canClick = true;
    log.curzbHJ = log.curexpHJ = log.curgoldHJ = log.curybHJ = log.curvipHJ = 0;
    log.donate = false;
    log.hhr.clear();
    log.SetMaxbuyfood(0);
}

void ResetBySignDay(LogSetting& log) {
    if (log.signCount % 5 == 0)
        log.clearBag = true;
    if (log.signCount % 30 != 0)
        return;
    log.card30 = log.card60 = 0;
    log.gcd3 = 1;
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
        log.bossCopy3 = "1";
    if (WeekdayOf(now) == Weekday::Friday)
        log.ol.clear();
    if (WeekdayOf(now) != Weekday::Sunday)
        return;
    log.bossCopy2 = "1";
    log.bcCount = 3;
    log.bcHelp = 8;
    RefillBlackMarket(role);
}

}

std::string DayKey(DateTime now) {
    return now.Format("yyyy-MM-dd");
}

bool HasSignedIn(const Player& role, DateTime now) {
    return Has(role.log->signlist, DayKey(now));
}

void ResetDay(Player& role, const std::string& day) {
    role.log->signlist.push_back(day);
    role.log->signCount = role.GetSignt();
}

void ResetCount(Player& role, DateTime now) {
    ResetDaily(role);
    ResetBySignDay(*role.log);
    ResetByWeekday(role, now);
}
