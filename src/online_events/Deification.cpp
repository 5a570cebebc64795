/*
 * Keeps one entry for each role in a shared ranking and turns the entries into standings. Enter
 * adds or refreshes the role's entry but checks nothing itself; its caller has to ask
 * UploadConditions first. ListingCondition is applied only when Rank reads, so an entry can be
 * stored without being listed.
 */
#include "online_events/Deification.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"

namespace deification {

RECORD_CODE(DeifyGroup)
RECORD_CODE(DeifyBase)

Conditions UploadConditions(const Entrant& me) {
    const Player& role = me.role;
    return {LevelAtLeast(me, 500),
            {"签到30天", role.log->signCount >= 30},
            {"VIP积分3000万", role.Vipscore2() >= 3e7},
            {"存档完好", role.log->mod.empty()}};
}

Condition ListingCondition(float power) {
    // 京 is 10^16, so 960京 is 9.6e18. The power must be above it; exactly that much isn't enough.
    return {"战力超过960京", power > 9.6e18F};
}

void Enter(DeifyBase& db, const Entrant& me) {
    // Has to be asked before FindOrAdd, after which the entry exists in any case. Only a new entry
    // notes the platform; later uploads leave it as it was.
    bool known = Has(db.numberlist, me.id, &DeifyGroup::id);
    DeifyGroup& own = FindOrAdd(db.numberlist, me.id, &DeifyGroup::id);
    own.server = me.area;
    own.nick = me.role.nickName;
    own.lv = me.role.level;
    own.ce = me.role.ce2;
    if (!known)
        own.ios = GameConfig::IOS();
}

Standings Rank(const DeifyBase& db, const Entrant& me) {
    Standings standings{.heading = "各区战力最高的道友",
                        .empty = "榜上还没有名字。\n满足上面的条件，每天签到时会自动上传。",
                        .mostListed = 3000,
                        .kind = "全服战力排行为"};
    // Uses the same condition that the page shows to the player, so list and page can't disagree
    // about the limit.
    auto counts = [](const DeifyGroup& entry) {
        return ListingCondition(entry.ce).met && IsRankedWithUs(entry.server);
    };
    for (const DeifyGroup& entry : Ranked(db.numberlist, counts, &DeifyGroup::ce)) {
        const char* platform = entry.ios ? "[<color=#ee0099>苹果</color>]" : "[<color=#00c0ffff>安卓</color>]";
        standings.places.push_back({entry.nick, AreaAndLevel(numbers::Text(entry.server), entry.lv, platform),
                                    ConvertNum0(entry.ce), entry.id == me.id});
    }
    return standings;
}

}
