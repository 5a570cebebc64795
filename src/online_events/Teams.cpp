/*
 * Holds the rules for teams and changes the list in a TeamALL that the caller reads and writes. A
 * role has no link to its team: OwnTeam searches the members for the role's server number, and
 * Leave and Disband act on the team it finds. The refusals must be asked before the changes, since
 * Disband, for one, doesn't check who leads.
 */
#include "online_events/Teams.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/RecordCode.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/Gates.h"

namespace teams {

RECORD_CODE(TeamPerson)
RECORD_CODE(TeamCopy)
RECORD_CODE(TeamALL)

namespace {

constexpr int TeamLevel = 100;
constexpr auto Closed = "正在维护中，暂时不可使用此功能";

bool Holds(const TeamCopy& team, const Entrant& me) {
    return Has(team.numberList, numbers::Text(me.id), &TeamPerson::id);
}

void AddMember(TeamCopy& team, const Entrant& me) {
    TeamPerson& member = team.numberList.emplace_back();
    member.teamID = team.id;
    member.lv = me.role.Vip();
    member.id = numbers::Text(me.id);
    member.nick = me.role.nickName;
    member.level = numbers::ToInt(me.role.level);
    member.ce = me.role.ce2;
    member.area = me.area;
}

// The id of the team with that number, from a list. Past the list's end, it is made of the number.
std::string TeamId(int number) {
    auto ids = Split(Resources::Text("A_Config/TeamCopy"), "+");
    // Entry 0 is never used, as numbers start at 1. With the list "A+B+C", number 2 gives "C" and
    // number 3 gives "T3".
    std::string_view listed = number > 0 && number < std::ssize(ids) ? Trim(ids[number]) : "";
    return listed.empty() ? "T" + numbers::Text(number) : std::string(listed);
}

}

Conditions TeamConditions(const Entrant& me) {
    return {LevelAtLeast(me, gates::FallenImmortals), {"存档完好", me.role.log->mod.empty()}};
}

const TeamCopy* OwnTeam(const TeamALL& all, const Entrant& me) {
    // A role can be in several teams. The smallest one counts, and among equals the last: of sizes
    // 5, 3 and 3 it is the third.
    const TeamCopy* own = nullptr;
    for (const TeamCopy& team : all.teamList)
        if (Holds(team, me) && (!own || team.numberList.size() <= own->numberList.size()))
            own = &team;
    return own;
}

bool Leads(const TeamCopy& team, const Entrant& me) {
    return team.leader == numbers::Text(me.id);
}

std::string Maintenance(const TeamALL& all, const Entrant&) {
    return all.error ? Closed : "";
}

std::string DisbandRefusal(const TeamALL& all, const Entrant& me) {
    if (all.error || all.Eexit)
        return Closed;
    const TeamCopy* own = OwnTeam(all, me);
    // A role without a team gets no refusal here, and Disband then does nothing.
    return own && !Leads(*own, me) ? "只有队长可以解散队伍" : "";
}

std::string JoinRefusal(const TeamALL& all, const std::string& teamId) {
    return Has(all.teamList, teamId, &TeamCopy::id) ? "" : "数据异常，没有找到此队伍" + Untagged(teamId);
}

void Create(TeamALL& all, const Entrant& me) {
    // Raised before use, so each new team gets the next number until the counter reaches its limit
    // and stays there.
    numbers::AddSaturating(all.copyIndex);
    TeamCopy& team = all.teamList.emplace_back();
    team.id = TeamId(all.copyIndex);
    team.level = TeamLevel;
    team.leader = numbers::Text(me.id);
    team.leaderNick = me.role.nickName;
    AddMember(team, me);
}

void Join(TeamALL& all, const Entrant& me, const std::string& teamId) {
    TeamCopy* team = FindIn(all.teamList, teamId, &TeamCopy::id);
    // An unknown team or a second join changes nothing and is not reported; JoinRefusal has the
    // message for the former. Membership in other teams isn't looked at.
    if (team && !Holds(*team, me))
        AddMember(*team, me);
}

void Leave(TeamALL& all, const Entrant& me) {
    // OwnTeam gives a read-only pointer, so its distance from the start of the list serves to
    // reach the team for writing. The team stays listed even when its last member leaves.
    if (const TeamCopy* own = OwnTeam(all, me))
        std::erase_if(all.teamList[own - all.teamList.data()].numberList,
                      [&](const TeamPerson& member) { return member.id == numbers::Text(me.id); });
}

void Disband(TeamALL& all, const Entrant& me) {
    if (const TeamCopy* own = OwnTeam(all, me))
        all.teamList.erase(all.teamList.begin() + (own - all.teamList.data()));
}

}
