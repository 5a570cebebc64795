/*
 * Takes the current role and the server's idea of its id, area and time, and builds from them the
 * conditions that events ask for.
 */
#include "online_events/Entrant.h"
#include "engine/Numbers.h"
#include "model/Calendar.h"
#include "server/LoginRole.h"
#include <algorithm>

Entrant Entrant::Current() {
    const LoginRole& server = *LoginRole::instance;
    return {*Player::current, server.pdd.roleId, server.pdd.areaId, server.nowtime};
}

int DayNumber() {
    return DayNumber(ServerTime());
}

int WeekNumber() {
    // Whole division: days 7 to 13 are week 1, and day 14 begins week 2.
    return DayNumber() / 7;
}

bool AllMet(const Conditions& conditions) {
    // An empty list counts as met.
    return std::ranges::all_of(conditions, &Condition::met);
}

Condition LevelAtLeast(const Entrant& me, int level) {
    return {"达到" + numbers::Text(level) + "级", me.role.level >= static_cast<float>(level)};
}

Condition SignIns(const Entrant& me, int days) {
    return {"签到" + numbers::Text(days) + "天", me.role.GetSignt() >= days};
}

Condition PlayedFor(const Entrant& me, int days) {
    // Measures the time elapsed, not calendar dates: a role made yesterday evening isn't one day
    // old this morning.
    return {"入世满" + numbers::Text(days) + "天", me.now - CreatedAt(me.role, me.now) >= days * DateTime::Day};
}

Condition CrediblePower(const Entrant& me) {
    // 沟 is 10^32; exactly that much still passes.
    return {"战力不超过1沟", me.role.ce2 <= 1e32F};
}
