#include "inventory/ItemUse.h"
#include "model/Calendar.h"
#include "model/World.h"
#include <algorithm>

namespace {
// Takes back today's sign-in, so that it can be made again.
void ResetSign(ItemUse& use) {
    auto& days = use.role.log->signlist;
    // The first is the day the role was made; without it nobody can sign in.
    if (days.size() < 2 || !HasSignedIn(use.role, ServerTime()))
        return Game().ShowTip("今天还没有签到，不用重置");
    if (!use.Pay(1))
        return;
    use.role.mo->LJDAY++;
    // Not always the last: the server's clock may have gone back since.
    days.erase(std::remove(days.begin() + 1, days.end(), DayKey(ServerTime())), days.end());
    Game().SelectDownFuction("Role");
    use.Say("使用成功，签到已经重置");
}

const RegisteredEffects registered{[](ItemEffects& effects) { effects["签到重置卡"] = Once(ResetSign); }};
}
