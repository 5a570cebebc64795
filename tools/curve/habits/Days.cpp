#include "Chores.h"
#include "activities/DailyPay.h"
#include "activities/Menu.h"
#include "activities/NewcomerPage.h"
#include "activities/SignIn.h"
#include "activities/Streak.h"
#include "activities/WeeklyPages.h"
#include "model/Calendar.h"
#include "model/Gates.h"

namespace {

// As on a server that nobody has set up.
const Newcomers Server{.welfare = "155"};

void ClaimAll(Life& life, const std::string& page, const std::vector<Claim>& claims) {
    for (const Claim& claim : claims)
        if (Due(life.role, claim) && AddActiveProp(life.role, claim))
            life.diary.Opens(page);
}

}

// He never asks for a ranking, so each sign-in pays him the last place.
void chores::KeepDays(Life& life) {
    Player& role = life.role;
    DateTime now = ServerTime();
    DayGift(role);
    if (SignIn(role, now))
        life.diary.Opens("签到");
    ClaimAll(life, "连续登陆", {StreakOf(role).claim});
    if (role.level < gates::Activities)
        return;
    ClaimAll(life, "拯救萌新", NewcomerPage(role, Server).claims);
    ClaimAll(life, "神装收集", DivinePage(role, now).claims);
    ClaimAll(life, "VIP返利", VipPage(role, now).claims);
    if (const MenuEntry gift = MenuOf(now, "").front(); gift.shown)
        ClaimAll(life, gift.name, MonthGiftPage(role, now).claims);
}
