/*
 * Works out who leads a guild and which posts the other members hold. AddMaster rebuilds
 * gang.Master as entries of name, underscore and id, which MasterName and MasterId take apart and
 * IsMaster searches. Posts then gives places to the strongest strikers of the last kill and passes
 * over masters, so the masters must be known before GetPost is called. The holders live in the
 * Posts object and not in the guild.
 */
#include "guild/Posts.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include <algorithm>

namespace {
constexpr int GreatDonorContribution = 1'000'001;
// Five days.
constexpr std::int64_t LongAbsence = 120 * DateTime::Hour;

// The colour of a master's name. Green exposes one who has stayed away although the boss is half beaten.
std::string_view ColorOf(const Gang& gang, const GangGroup& master, bool leads, DateTime now) {
    if (gang.mIndex < 0.5f && now - master.LastAttack() > LongAbsence)
        return "#00FF00";
    return leads ? "red" : "orange";
}
}

void AddMaster(Gang& gang, const std::vector<std::string>& named, DateTime now) {
    const auto& members = gang.gangNumberList;
    // An heir among the members outranks the names given. Without either, the leader is empty.
    const GangGroup* heir = FindIn(members, GangGroup::Leader, &GangGroup::idt);
    std::string leader = heir ? heir->id : named.empty() ? "" : named.front();

    gang.Master.clear();
    for (const GangGroup& member : members) {
        bool leads = member.id == leader;
        // An empty id would equal an empty leader, so it is turned away first. IsMaster searches
        // the list being built, which keeps a member listed twice from entering twice.
        if (member.id.empty() || (!leads && !Has(named, member.id)) || IsMaster(gang, member.id))
            continue;
        std::string name = InColor(ColorOf(gang, member, leads, now), PlainName(member.nickname));
        gang.Master.insert(leads ? gang.Master.begin() : gang.Master.end(), name + "_" + member.id);
    }
    if (!gang.Master.empty())
        return;
    // Takes the first in member order with more than a million, not the greatest donor.
    auto donor =
        std::ranges::find_if(members, [](const GangGroup& member) { return member.allCon >= GreatDonorContribution; });
    if (donor != members.end())
        gang.Master.push_back(PlainName(donor->nickname) + "_" + donor->id);
}

std::string_view MasterName(std::string_view entry) {
    return entry.substr(0, entry.find('_'));
}

std::string_view MasterId(std::string_view entry) {
    // Without an underscore, find gives npos, and adding 1 wraps it to 0, so the whole entry is
    // the id. The view points into the entry, which must outlive it.
    return entry.substr(entry.find('_') + 1);
}

bool IsMaster(const Gang& gang, std::string_view id) {
    return Has(gang.Master, id, MasterId);
}

bool IsElite(const Gang& gang, std::string_view id) {
    const GangGroup* member = gang.Member(id);
    return member && member->idt > 0;
}

std::string Post::Label() const {
    return InColor(color, shortName);
}

std::string Post::Bonus() const {
    // A factor of 1.08 gives 8; rounding to no decimals hides the float's error.
    return "全属性+" + numbers::Fixed((factor - 1) * 100, 0) + "%";
}

void Posts::GetPost(const Gang& gang) {
    // Appoint fills from the top, so when the lowest post is full, the others are too.
    if (holders.back().size() == All.back().places)
        return;
    if (std::optional<Gang> lastKill = gang.Snapshot())
        for (const GangGroup* member : lastKill->ByDamage())
            if (!IsMaster(gang, member->id) && !Of(member->id))
                Appoint(member->id);
}

// Takes the highest post with room. In a fresh game the first two strikers become 护法 and the next
// five 长老; after 46 appointments a call changes nothing.
void Posts::Appoint(const std::string& id) {
    for (std::size_t post = 0; post < All.size(); post++)
        if (holders[post].size() < All[post].places)
            return holders[post].push_back(id);
}

const Post* Posts::Of(std::string_view id) const {
    for (std::size_t post = 0; post < All.size(); post++)
        if (Has(holders[post], id))
            return &All[post];
    return nullptr;
}

std::string Posts::Label(const Gang& gang, std::string_view id) const {
    if (IsMaster(gang, id))
        return MasterId(gang.Master.front()) == id ? InColor("red", "帮主") : InColor("orange", "副帮主");
    const Post* post = Of(id);
    return post ? post->Label() : "帮众";
}
