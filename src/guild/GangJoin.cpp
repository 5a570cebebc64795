/*
 * Decides whether the role may have a guild at all, joins him to it and leads on to the guild's
 * pages. Showing the panel runs IsJoin, which displays either the refusal or the hall and may add
 * the role by itself. All that is drawn comes from the held `gang`: whenever a newer one is held,
 * UpdatePanel redraws the hall and the pages that are open. Tasks that may outlast the hall run on
 * LoginRole, so after a wait they reach it through `Instance`, not through `this`.
 */
#include "guild/GangJoin.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "guild/GangPage.h"
#include "model/Calendar.h"
#include "model/Gates.h"
#include "model/NumberFormat.h"
#include "shell/GameWorld.h"
#include "shell/NoticeText.h"
#include "shell/ZederAvar.h"

namespace {
constexpr float HighestPower = 1e32f;
constexpr int UsualIcon = 8;
constexpr double FreshFor = 10; // real seconds
constexpr auto Welcome = "恭喜你加入本帮，共同打造本区最强福利\n加入帮会后最好重进一次，战力和其他福利才会刷新";

// The hall's buttons, and the pages they lead to.
constexpr std::pair<const char*, const char*> Doors[] = {
    {"Member", "Member"}, {"Builds", "Build"}, {"Practice", "Practice"}, {"Shop", "Shop"},
    {"Boss", "Boss"},     {"Set", "Set"},      {"Festival", "Festival"}};

const Registered<GangJoin> registered{"GangJoin"};

// What keeps the role out of the guilds; "" when nothing does.
std::string GuildRefusal(const Player& role) {
    // The first obstacle found is the one reported: level, then opening time, then power. A power
    // of exactly HighestPower still passes.
    DateTime now = ServerTime(), opening = GuildsOpenAt(role, now);
    if (role.level < gates::Guild)
        return "130级才可加入门派";
    if (now < opening)
        return "角色建立满七天才可加入帮派\n" + opening.Format(LogSetting::timeformat) + " 开放";
    return role.ce2 > HighestPower ? "战力超出了帮派所能容纳的上限" : "";
}

std::string Summary(const Gang& gang) {
    // The first entry is the master and the rest are deputies. With A, B and C the loop puts the
    // deputies' heading before B and only a separator before C. An empty list skips the loop.
    std::string text = "帮主：" + std::string(gang.Master.empty() ? "虚位以待" : MasterName(gang.Master.front()));
    for (std::size_t i = 1; i < gang.Master.size(); i++)
        text.append(i > 1 ? "、" : "\n副帮主：").append(MasterName(gang.Master[i]));
    return text + "\n等级：" + numbers::Text(gang.gangBuild.Bounded().Level) + "\n人数：" +
           numbers::Text(std::ssize(gang.gangNumberList)) + "\n资金：" + ConvertNum2(gang.gangGoldCurrent) +
           "\n公告：" + Untagged(gang.gangNotice);
}

void JoinGang() {
    Game().ShowTipALL(Welcome);
    Game().SaveGame(true); // the other members look at the server's copy
}

// The order of the cases matters: a running fight hides the next date, and a date still ahead
// hides the call to the master. Once that date has passed, the text depends on whether there is a
// master who could start the fight.
std::string BossNews(const Gang& gang) {
    if (gang.mIndex > 0)
        return "zuv长老正在入侵本帮";
    if (DateTime::ParseOrZero(gang.next) > ServerTime())
        return "zuv长老将在 " + PlainName(gang.next) + " 抵达战场";
    if (!gang.Master.empty())
        return "zuv长老已到山下，等待帮主开启";
    bool named = std::ranges::count(NoticeText::Latest().masters, Player::current->id) > 0;
    return named ? "你已被任命为帮主，加入后上任" : "本帮还没有帮主，请找群主任命";
}
}

bool GuildFestival() {
    return Application::Setting("newYear") == "true";
}

void GangJoin::Created() {
    Instance = this;
}

// If a newer hall has already taken over `Instance`, the older one must leave both the pointer and
// the guild bonus alone, since they now belong to the newer one.
void GangJoin::Destroyed() {
    if (Instance != this)
        return;
    Instance = nullptr;
    GameWorld::gang.reset();
}

void GangJoin::Start() {
    atd = Random::Whole(0, 9);
    Object& doors = At("Content/GangList");
    for (auto [button, page] : Doors)
        doors.At(button).OnClick([this, page] { Open(page); });
    doors.At("Festival").Show(GuildFestival());
    doors.At("Join").OnClick([] { LoginRole::instance->Run(AddGangGroup()); });
    doors.At("AddGroup").OnClick([] {
        if (ZederAvar::instance->op.url.empty())
            Game().ShowTip("本服务器还没有公布玩家群的链接");
        else
            ZederAvar::instance->AddGroup();
    });
    doors.At("GangHelp").OnClick([] { OnCanvas("GangHelp").Show(); });
    doors.At("Shop/Lock").SetText("需重启游戏");
    OnClick("Sign/Accept", [this] { Run(IsJoin()); });
}

// ---- coming in

// The role has no guild bonus until the guild has been read, so every occasion is used until that has worked.
void GangJoin::ReadIfNone(bool silently) {
    // `asking` keeps a chosen tab and the passing minute from starting two reads at once. As soon
    // as a guild is held this does nothing more; later refreshes come from Open.
    if (!gang && !asking && GuildRefusal(*Player::current).empty())
        LoginRole::instance->Run(LookAgain(silently));
}

Task GangJoin::LookAgain(bool silently) {
    asking = true;
    bool read = co_await GetGang(SharedAccess::By::Game, silently);
    // The hall may have been destroyed during the wait, so the flag is cleared through `Instance`.
    // Leaving it set would block every later read by ReadIfNone and Open.
    if (Instance)
        Instance->asking = false;
    if (read && !IsMember())
        Game().ShowRollTip("你还没有加入帮会");
}

void GangJoin::Shown() {
    Run(IsJoin());
}

Task GangJoin::IsJoin() {
    std::string missing = GuildRefusal(*Player::current);
    SetText("Sign/Text", missing.empty() ? "正在赶往帮派……" : missing);
    Hide("Sign/Accept");
    // A guild that is already held is shown at once, while the read below fetches a newer one.
    // Otherwise the sign stays up until the answer is there.
    SelectNode(gang && missing.empty() ? "Content" : "Sign");
    if (!missing.empty())
        co_return;
    // If an older guild is on display, a failure changes only the hidden sign, and the player
    // keeps the hall he sees.
    if (!co_await GetGang()) {
        SetText("Sign/Text", "没能联系上帮派");
        Show("Sign/Accept");
        co_return;
    }
    // The player may have opened a page during the read. Only the sign is replaced, so that he
    // isn't thrown back to the hall.
    if (At("Sign").IsShown())
        SelectNode("Content");
    // An area has one guild, so there is nothing to choose, and the role joins at once. Only while the guild has no
    // master does the player have to press the button.
    if (!jg && !gang->Master.empty())
        LoginRole::instance->Run(AddGangGroup());
}

Task GangJoin::AddGangGroup() {
    if (Instance->writing) // he is already joining: a non-member writes nothing else
        co_return;
    // The change may run several times, each time on a fresh copy, so membership is tested inside
    // it. A copy that already contains the role is refused instead of listing him twice.
    Written joined = co_await UpdateGang([](Gang& fresh) {
        if (fresh.Member(Player::current->id))
            return "你已经在帮会里了";
        fresh.gangNumberList.push_back(GangGroup::Of(*Player::current));
        return "";
    });
    if (joined.AcceptedOrTellWhy())
        JoinGang();
}

bool GangJoin::RestsAfterMidnight() const {
    LoginRole& server = *LoginRole::instance;
    server.RefreshTime();
    // With `atd` at 7 the pause ends at 00:07. The comparison lets that very moment through, and
    // with 0 there is no pause at all.
    DateTime opening = server.nowtime.Midnight() + atd * DateTime::Minute;
    if (server.nowtime >= opening)
        return false;
    Game().ShowTip(opening.Format(LogSetting::timeformat) + "才可以进行此操作");
    return true;
}

// ---- the pages

void GangJoin::Open(std::string_view page) {
    if (!jg)
        return Game().ShowTip("你还没有加入帮会");
    auto* wanted = At(page).Get<GangPage>();
    // Nothing is said here, because a page that returns false has already told the player why.
    if (!wanted || !wanted->MayOpen())
        return;
    SelectNode(page);
    // The player may have stayed in the hall for hours, while others donated, fought or opened a boss.
    if (!asking && Clock::Real() - heldSince > FreshFor)
        LoginRole::instance->Run(LookAgain(true));
}

// Shows the child of that name and hides its siblings. The redraw has to come last, since
// UpdatePanel fills only pages that are already shown.
void GangJoin::SelectNode(std::string_view page) {
    for (Object* child : node.Children())
        child->Show(child->name == page);
    UpdatePanel();
}

void GangJoin::UpdatePanel() {
    // A hidden hall isn't redrawn when a newer guild arrives. Nothing is lost by that, because
    // Shown leads through SelectNode back to here.
    if (!gang || !node.IsVisible())
        return;
    ShowHall();
    for (Object* child : node.Children())
        if (auto* page = child->Get<GangPage>(); page && child->IsShown())
            page->Fill(*gang);
}

void GangJoin::ShowHall() {
    const Player& role = *Player::current;
    At("Content/Icon")
        .GetBelow<Image>()
        ->SetSprite("icon/Gang/" + numbers::Text(numbers::ParseInt(gang->gangIcon, UsualIcon)));
    SetText("Content/Icon/Text", PlainName(gang->gangNickname));
    SetText("Content/Own", jg ? posts.Label(*gang, role.id) + " · 帮贡 " + ConvertNum2(role.log->gx)
                              : "招募" + numbers::Text(gang->gangJoinLimit) + "级以上的道友");
    SetText("Content/Text", Summary(*gang));

    Object& doors = At("Content/GangList");
    doors.At("Text").SetText(BossNews(*gang));
    doors.At("Shop/Note").Show(op);
    doors.At("Shop/Lock").Show(!op);
    doors.At("Join").Show(!jg);
    doors.At("Boss").Show(jg);
}
