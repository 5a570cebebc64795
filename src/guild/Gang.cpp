/*
 * Finds and ranks a guild's members, unpacks the record kept from its last fallen boss, and keeps
 * areas, tallies and names within the rules that the guild pages share. Member and ByDamage return
 * pointers into gangNumberList, which hold only until that list changes or its guild goes away.
 */
#include "guild/Gang.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/SharedLimits.h"
#include "server/LoginRole.h"
#include "server/Untrusted.h"
#include <algorithm>

RECORD_CODE(GangGroup)
RECORD_CODE(Gang)

GangGroup GangGroup::Of(const Player& role) {
    GangGroup member;
    member.id = role.id;
    member.server = numbers::Text(LoginRole::instance->pdd.areaId);
    member.UpdateGroup(role);
    return member;
}

void GangGroup::UpdateGroup(const Player& role) {
    nickname = role.nickName;
    level = role.level;
    art = role.artstr;
}

DateTime GangGroup::LastAttack() const {
    return DateTime::ParseOrZero(aAttack);
}

GangGroup* Gang::Member(std::string_view id) {
    return FindIn(gangNumberList, id, &GangGroup::id);
}

const GangGroup* Gang::Member(std::string_view id) const {
    return FindIn(gangNumberList, id, &GangGroup::id);
}

std::vector<const GangGroup*> Gang::ByDamage() const {
    std::vector<const GangGroup*> ranked;
    for (const GangGroup& member : gangNumberList)
        ranked.push_back(&member);
    std::ranges::stable_sort(ranked, std::greater(), &GangGroup::cycleHit);
    return ranked;
}

std::optional<Gang> Gang::Snapshot() const {
    return old.empty() ? std::nullopt : UnpackUntrusted<Gang>(old);
}

DateTime GuildsOpenAt(const Player& role, DateTime now) {
    // A role created on 3 March at 15:00 finds the guilds open from 10 March, 0:00.
    return CreatedAt(role, now).Midnight() + 7 * DateTime::Day;
}

int GuildArea(int area) {
    struct Group {
        int first, last;
    };
    static const std::vector<Group> onIPhones{{1, 6}}, elsewhere{{1, 22}, {23, 26}, {27, 28}};
    // Outside iOS, areas 23 to 26 share the record of area 23; an area in no range, such as 29,
    // keeps its own.
    for (auto [first, last] : GameConfig::IOS() ? onIPhones : elsewhere)
        if (area >= first && area <= last)
            return first;
    return area;
}

void AddToTally(int& tally, double more) {
    // The sum is made and capped as a double, so it can't overflow the int.
    tally = numbers::ToInt(std::min<double>(tally + more, shared_limits::MostContribution));
}

std::string PlainName(std::string_view name) {
    std::string plain = Untagged(Shortened(name, shared_limits::LongestName));
    std::erase(plain, '_');
    return plain;
}
