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

// What newcomers get on a server that nobody has set up.
const Newcomers Server{.welfare = "155"};

void ClaimAll(Simulation& simulation, const std::string& page, const std::vector<Claim>& claims) {
    for (const Claim& claim : claims)
        if (IsDue(simulation.role, claim) && AddActiveProp(simulation.role, claim))
            simulation.diary.NoteOpening(page);
}

}

// He never asks for a ranking, so each sign-in pays him as if he were last.
void chores::SignInAndClaim(Simulation& simulation) {
    Player& role = simulation.role;
    DateTime now = ServerTime();
    DayGift(role);
    if (SignIn(role, now))
        simulation.diary.NoteOpening("签到");
    ClaimAll(simulation, "连续登陆", {StreakOf(role).claim});
    if (role.level < gates::Activities)
        return;
    ClaimAll(simulation, "拯救萌新", NewcomerPage(role, Server).claims);
    ClaimAll(simulation, "神装收集", DivinePage(role, now).claims);
    ClaimAll(simulation, "VIP返利", VipPage(role, now).claims);
    if (const MenuEntry gift = MenuOf(now, "").front(); gift.shown)
        ClaimAll(simulation, gift.name, MonthGiftPage(role, now).claims);
}
