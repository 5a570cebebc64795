/*
 * Records signed days, sets the daily and weekly counters anew and hands out the daily gift.
 * ResetDay stores the day and signCount; ResetCount reads signCount for its five and thirty day
 * steps, so the day must be recorded first to count there. ResetCount also sets cdk, which lets
 * DayGift give once until the next reset.
 */
#include "engine/Numbers.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>
#include <utility>

// What begins anew with the day and the week.

void Player::ResetDay(const std::string& day) {
    log->signlist.push_back(day);
    log->signCount = GetSignt();
}

void Player::ResetCount(DateTime now) {
    ResetCopy();
    ResetSecret();
    mo->HJcount = 70;
    mo->GDay = mo->GWL1 = 0;
    mo->cly = false;
    mo->clear = true;
    magicevent = "MAGIC";
    skycount = 10;
    log->battleGang = 2;
    log->battleHH = 4;
    log->canClick = true;
    // A count of 0 passes this test and the next one too.
    if (log->signCount % 5 == 0)
        log->clearBag = true;
    if (log->signCount % 30 == 0) {
        log->card30 = log->card60 = 0;
        log->gcd3 = 1;
        Game().ShowRollTip("<color=red>月卡购买次数已经重置，可继续购买</color>");
    }
    ResetWeekly(now.DayOfWeek());
    log->curzbHJ = log->curexpHJ = log->curgoldHJ = log->curybHJ = log->curvipHJ = 0;
    log->donate = false;
    log->hhr.clear();
    log->SetMaxbuyfood(0);
    SetAlreadyenergy(0);
    activity.maxnineCount = numbers::ToInt(static_cast<float>(Vip()) * 2.33F) + 10;
    activity.ninefrontfreencount = 5;
    activity.overloadreward = true;
    cdk = exchangeE = true;
}

// Called with each daily reset, it acts by the weekday alone, Sunday being 0. It keeps no note of
// having run, so a second call on a Sunday adds to shtc again.
void Player::ResetWeekly(int weekday) {
    enum { Sunday, Tuesday = 2, Friday = 5, Saturday };
    if (weekday == Tuesday || weekday == Saturday)
        log->bossCopy3 = "1";
    if (weekday == Friday)
        log->ol.clear();
    if (weekday != Sunday)
        return;
    log->bossCopy2 = "1";
    log->bcCount = 3;
    log->bcHelp = 8;
    // The black market sells more to who pays more; what wasn't bought stays for the next week, up to a limit.
    constexpr double ScoreThatCounts = 400'000;
    constexpr int Least = 30, Most = 50;
    // A score of 4,000,000 gives 10 more, so allowed is 40 and maxNum 66; a shtc of 50 then
    // becomes 66, not 90.
    int more = Vipscore2() > ScoreThatCounts ? numbers::ToInt(Vipscore2() / ScoreThatCounts) : 0;
    int allowed = std::min(Least + more, Most);
    maxNum = numbers::ToInt(static_cast<float>(allowed) * 1.65F);
    shtc = std::min(shtc + allowed, maxNum);
    Game().ShowRollTip("<color=red>黑市购买次数已经重置，可继续购买</color>");
}

void Player::DayGift() {
    World& world = Game();
    // The flag is cleared before anything is given, so a second call only shows the tip, and an
    // item that the bag refuses isn't tried again.
    if (!std::exchange(cdk, false))
        return world.ShowRollTip("签到时候会自动领取，注意看签到的日志");
    // An unknown item or a refusal by the bag gives an empty text, for which add writes no line,
    // so the message lists only what arrived.
    auto give = [](std::shared_ptr<Item> item, int count, int source) -> std::string {
        if (!item || !Player::current->bag.AddItem(*item, true, count, source))
            return "";
        return GetQualityColor(*item) + "*" + numbers::Text(count);
    };
    std::string told = "得到每日福利";
    auto add = [&told](const std::string& given) { told += given.empty() ? "" : "\n" + given; };
    add(give(GetItem("鱼香肉丝", 0), 1, 12));
    add(give(GetItem("10000元宝", 0), 2, 13));
    if (GetSignt() % 3 == 0) {
        told += "\n每签到三天可获取一份大礼包";
        add(give(GetItem("神行の散", 0), 3, 209));
        add(give(GetItem("6001402", 1), 7, -1));
        add(give(GetItem("6001339", 1), 10, -1));
    }
    if (GetSignt() % 7 == 0) {
        xo->mobai = false;
        // The newest signed day names the reward, so signlist must not be empty here.
        active.push_back(log->signlist.back() + "签到神装");
        told += "\n每签到七天获得";
        add(give(GetItem("玄星石", 0), 100, 180));
        add(give(GetItem("极冰石胆", 0), 20, 181));
    }
    world.ShowTipALL(told);
}
