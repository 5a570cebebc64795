/*
 * Draws a page of teams and books what the player does with them in the shared record `team`. Fill
 * decides from the held copy between two views: the list of teams to join, or the role's own team.
 * Buttons that change the record go through Offer, whose confirmed question enqueues Change; the
 * rule is then asked about a fresh copy. The base class calls Fill after each errand, so nothing
 * here redraws by itself.
 */
#include "online_events/Degenerate.h"
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "shell/PagedList.h"
#include "shell/StandingsView.h"

using namespace teams;

namespace {
const Registered<Degenerate> registered{"Degenerate"};

// The name in angle brackets, or in similar ones where these would make a tag of it, such as "b".
std::string Bracketed(const std::string& nick) {
    std::string name = Untagged(nick), bracketed = "<" + name + ">";
    // Tests the finished text: if Untagged leaves nothing of it, name and brackets together were
    // taken for a tag, and the leader's name would vanish from the question.
    return Untagged(bracketed).empty() ? "〈" + name + "〉" : bracketed;
}
}

void Degenerate::Start() {
    OnClick("ExChange", [this] { Offer("是否要创建属于自己的队伍", {}, Create, "创建队伍成功"); });
    OnClick("Destroy", [this] { Offer("是否要解散当前队伍", DisbandRefusal, Disband, "队伍已解散"); });
    OnClick("Exit", [this] { Offer("是否要退出当前队伍", Maintenance, Leave, "已退出队伍"); });
    OnClick("Up", [this] { Turn(-1); });
    OnClick("Down", [this] { Turn(1); });
    for (const char* fight : {"MyTeam", "BOSSALL/Viewport/Content"})
        OnClick(fight, [] { Game().ShowTip("暂未开放"); });
}

void Degenerate::Shown() {
    // Must come before the base call, which runs Fill at once, and Fill reads `page`.
    page = 0;
    EventPanel::Shown();
}

void Degenerate::Turn(int pages) {
    // The number changes at once, the list only with the next Fill. If the queue refuses the
    // fetch, the errands already waiting still end in a Fill that shows the new page.
    page += pages;
    Enqueue(Fetch());
}

Task Degenerate::Fetch() {
    // A role that misses a condition sends no request, but Fill runs afterwards all the same and
    // shows which one is missing.
    if (AllMet(TeamConditions(Entrant::Current())))
        co_await team.Read(Maintenance);
}

void Degenerate::Fill() {
    Entrant me = Entrant::Current();
    ShowConditions(TeamConditions(me));
    // Until a first read has succeeded there is no record, and the page shows "Closed" just as in
    // maintenance.
    bool open = team && !team->error;
    // Points into the held record, so it is good for this Fill only: the next read replaces the
    // record.
    const TeamCopy* own = open ? OwnTeam(*team, me) : nullptr;
    for (const char* part : {"TeamALL", "ExChange", "Up", "Down"})
        Show(part, open && !own);
    for (const char* part : {"BOSSALL", "MyTeam", "Members"})
        Show(part, own != nullptr);
    Show("Closed", !open);
    // The leader can only disband and the other members can only leave, so the two buttons never
    // show together.
    Show("Destroy", own && Leads(*own, me));
    Show("Exit", own && !Leads(*own, me));
    if (own)
        FillTeam(*own, me);
    else if (open)
        FillList();
}

void Degenerate::FillList() {
    std::vector<const TeamCopy*> manned;
    // Teams without members are left out before paging, so that they take up no places on a page.
    for (const TeamCopy& listed : team->teamList)
        if (!listed.numberList.empty())
            manned.push_back(&listed);
    Show("TeamALL/Empty", manned.empty());
    auto fill = [&](Object& card, int entry) {
        const TeamCopy& other = *manned[entry];
        card.At("Leader").SetText(Untagged(other.leaderNick));
        card.At("Level").SetText(numbers::Text(other.level) + "级");
        card.At("Count").SetText(std::to_string(other.numberList.size()) + "/10");
        // Captures a copy of the team, because the click comes later, when a read may have
        // replaced the list that `other` refers to.
        card.SetOnClick([this, other] { OfferToJoin(other); });
    };
    // Pages count from 0: with a last page of 2, "Down" works on pages 0 and 1, and "Up" on 1 and
    // 2.
    int last = FillPage(At("TeamALL/Viewport/Content"), "Button ({}", static_cast<int>(manned.size()), page, fill);
    At("Up").SetInteractable(page > 0);
    At("Down").SetInteractable(page < last);
}

void Degenerate::FillTeam(const TeamCopy& own, const Entrant& me) {
    Standings members{.heading = Untagged(own.leaderNick) + "的队伍", .empty = "", .kind = "战力排行"};
    // Members are listed by power. Their ids are texts, so the role's number is turned into text
    // to find its own line.
    for (const TeamPerson& member : Ranked(own.numberList, &TeamPerson::ce))
        members.places.push_back({member.nick,
                                  AreaAndLevel(numbers::Text(member.area), static_cast<float>(member.level),
                                               member.id == own.leader ? "队长" : ""),
                                  ConvertNum2(member.ce), member.id == numbers::Text(me.id)});
    node.GetBelow<StandingsView>()->Set(std::move(members));
}

void Degenerate::OfferToJoin(const TeamCopy& other) {
    std::string leader = Bracketed(other.leaderNick);
    // Both lambdas keep only the team's id and look it up in the copy they are given, since the
    // team may have changed while the question was open.
    Offer(
        "是否要加入" + leader + "的个队伍",
        [id = other.id](const TeamALL& all, const Entrant&) { return JoinRefusal(all, id); },
        [id = other.id](TeamALL& all, const Entrant& me) { Join(all, me, id); }, "成功加入" + leader + "的队伍");
}

void Degenerate::Offer(const std::string& question, const Record::Rule& rule, const Record::Change& change,
                       const std::string& done) {
    // Captures copies, because the references are gone by the time the player answers.
    Game().Confirm(question, [=, this] { Enqueue(Change(rule, change, done)); });
}

// The parameters are values since the task may wait in the queue long after its caller has
// returned.
Task Degenerate::Change(Record::Rule rule, Record::Change change, std::string done) {
    if (AllMet(TeamConditions(Entrant::Current())) && co_await team.Write(std::move(rule), std::move(change)))
        Game().ShowTipALL(done);
}
