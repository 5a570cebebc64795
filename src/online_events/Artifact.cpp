/*
 * Runs the page of team raids: it lists them, creates or joins one with an attack, and collects
 * the reward. The tasks behind the buttons read the shared record `tboss` first and judge by that.
 * Creating and joining both end in WaitOV, which fights, writes the damage under a rule and then
 * books the attack on the role with Enlist. A note made before the write lets a later Read catch
 * up on Enlist. SpendAttack sets `netError`, which bars further attacks outside the editor
 * version.
 */
#include "online_events/Artifact.h"
#include "battle/Fighters.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "online_events/AssaultWindow.h"
#include "server/Unanswered.h"
#include "shell/PagedList.h"
#include "shell/Panel.h"
#include "shell/StandingsView.h"

using namespace raids;

namespace {

constexpr float CaptainsPower = 1e12F;
// The key of the note that WaitOV makes, Read looks for and Enlist removes.
constexpr auto AttackNote = "raid";
const Registered<Artifact> registered{"Artifact"};

Conditions MayLook(const Entrant& me) {
    return {PlayedFor(me, 5), {"加入帮派", Game().Gang() != nullptr}};
}

// The captain's id alone wouldn't tell two raids of the same captain apart.
std::string AttackOn(const BOSSItem& raid) {
    return raid.captain.id + " " + raid.cTime;
}

// Books an attack that the shared record has taken. Removing the note keeps Read from charging a
// second try for the same attack.
void Enlist(Player& role, const BOSSItem& raid) {
    unanswered::RemoveNote(role, AttackNote);
    SetOwnRaid(*role.log, &raid);
    role.log->bcHelp--;
    Game().SaveGame(true);
}

std::string StateOf(const BOSSItem& raid, DateTime now) {
    double hours = raid.HoursLeft(now);
    // A closed raid is tested first, so it doesn't turn into a failed one when its hours run out.
    if (raid.IsClosed())
        return "已通关";
    if (hours < 0)
        return "任务失败";
    std::string time = "剩余" + numbers::Fixed(hours, 2) + "小时";
    return raid.IsCleared() ? "还差" + numbers::Text(raid.HittersLacking()) + "人  " + time : time;
}

std::string LandOf(const BOSSItem& raid) {
    auto all = Difficulties();
    // An id beyond the last difficulty shows the last one's land instead of reading past the end.
    return ::LandOf(all[std::min<std::size_t>(raid.id, all.size() - 1)].region);
}

}

void Artifact::Start() {
    OnClick("Creat", [this] { Enqueue(Creat()); });
    OnClick("GetReward", [this] { Collect(GetReward()); });
    OnClick("My", [this] { Enqueue(ViewMy()); });
    OnClick("Viewport/Content/Up", [this] { Turn(-1); });
    OnClick("Viewport/Content/Down", [this] { Turn(1); });
    SetDrop();
}

// Needs a child of Dialog/Select for each difficulty, in the same order, since the index is what
// ChangeCopyLV and CreatTeam look the difficulty up by.
void Artifact::SetDrop() {
    int index = 0;
    for (const Difficulty& difficulty : Difficulties()) {
        Object& option = At("Dialog/Select").Child(index);
        option.At("Name").SetText(difficulty.Text());
        option.At("Size").SetText(numbers::Text(difficulty.people) + "人");
        option.At("Prize").SetText(RewardsText(difficulty.Prize()));
        // Captures the index by value, because the loop goes on counting.
        option.OnClick([this, index] { ChangeCopyLV(index); });
        index++;
    }
}

void Artifact::Turn(int pages) {
    page += pages;
    Fill();
    At("Viewport").GetAbove<ScrollView>()->ScrollTo(0);
}

// ---- showing

void Artifact::Fill() {
    Entrant me = Entrant::Current();
    const LogSetting& log = *me.role.log;
    Conditions conditions = AttackConditions(me);
    std::ranges::copy(MayLook(me), std::back_inserter(conditions));
    conditions.push_back({netError ? "重进游戏后可再战" : "本次上线未出手", !netError});
    ShowConditions(conditions);
    SetText("TextCount", "奖励次数：" + numbers::Text(log.bcCount) + "\n参与次数：" + numbers::Text(log.bcHelp));

    // Points into `tboss` instead of copying, which FillRaid relies on. A test version lists only
    // raids whose captain has area 0.
    std::vector<const BOSSItem*> listed;
    if (tboss)
        for (const BOSSItem& raid : tboss->boss)
            if (raid.captain.area == 0 || !Game().TestVersion())
                listed.push_back(&raid);
    Show("Empty", listed.empty());
    ShowPageWithButtons(At("Viewport/Content"), "GemItem0 ({})", static_cast<int>(listed.size()), page,
                        [&](Object& card, int entry) { FillRaid(card, *listed[entry], me); });
}

void Artifact::FillRaid(Object& card, const BOSSItem& raid, const Entrant& me) {
    // Bounds the share for both the text and the bar: 1.2 shows as full, -0.1 as empty.
    float left = std::clamp(raid.mIndex, 0.0F, 1.0F);
    card.At("Mark").SetSprite(PortraitOf(GetMonster(raid).name));
    card.At("Text (1)")
        .SetText("<color=#FF5300>" + Untagged(raid.title) + " " + ToPercent(left) + "</color>\n<size=25>" +
                 StateOf(raid, me.now) + "  " + std::to_string(raid.lsp.size()) + "/" + numbers::Text(raid.maxPeople) +
                 "</size>");
    card.At("Difficulty").SetText(DifficultyText(raid));
    card.At("Life").SetFill(left);
    Button& button = *card.At("Button").Get<Button>();
    // Compares addresses, so `raid` must be the element in `tboss` itself; a copy would never
    // count as the role's own.
    if (&raid == OwnRaid(*tboss, me)) {
        button.node.SetText("我的");
        button.onClick.Set([this] { Enqueue(ViewMy()); });
    } else {
        button.node.SetText("加入");
        // Captures a copy, as the record may be replaced by a later read while the card is still
        // shown.
        button.onClick.Set([this, raid] { OfferToJoin(raid); });
    }
}

// ---- reading

Task Artifact::Fetch() {
    co_await Read();
}

TaskOf<bool> Artifact::Read() {
    if (!LevelAtLeast(Entrant::Current(), 250).met) {
        Game().ShowTip("250级以上才可以参加此活动");
        co_return false;
    }
    if (!AllMet(MayLook(Entrant::Current())) || !co_await tboss.Read())
        co_return false;
    Entrant me = Entrant::Current();
    // The record shows a hit and the note names the same raid: the write arrived, but WaitOV
    // didn't get to Enlist. That is made up for here.
    for (const BOSSItem& raid : tboss->boss)
        if (raid.WasHitBy(me) && unanswered::FindNote(me.role, AttackNote) == AttackOn(raid))
            Enlist(me.role, raid);
    co_return true;
}

TaskOf<bool> Artifact::ReadUnattached() {
    if (!co_await Read())
        co_return false;
    bool free = !OwnRaid(*tboss, Entrant::Current());
    if (!free)
        Game().ShowTipALL("已经在队伍中或者参与过");
    co_return free;
}

// ---- creating and joining

Task Artifact::Creat() {
    // Only opens the dialog. The attack is spent in CreatTeam, once a difficulty is chosen and
    // confirmed.
    if (!co_await Read())
        co_return;
    if (OwnRaid(*tboss, Entrant::Current()))
        Game().ShowTipALL("已经在其他的队伍中，无法创建");
    else if (Player::current->log->bcHelp <= 0)
        Game().ShowTipALL(NoTriesLeft);
    else
        Show("Dialog");
}

void Artifact::ChangeCopyLV(int difficulty) {
    const Difficulty& chosen = Difficulties()[difficulty];
    // The division drops the remainder: for a raid of 5 people the text says 2.
    Game().Confirm("是否创建<color=red>" + numbers::Text(chosen.people) + "</color>人副本" + chosen.Text() +
                       "\n创建之后至少需要达到<color=#0f0f>" + numbers::Text(chosen.people / 2) +
                       "</color>人才能领取奖励，少于此人数即便通关副本也不能领取",
                   [this, difficulty] { Enqueue(CreatTeam(difficulty)); });
}

Task Artifact::CreatTeam(int difficulty) {
    if (Player::current->ce < CaptainsPower)
        co_return Game().ShowTip("修为尚且，达到一兆战力可以创建队伍");
    Game().ShowRollTip("正在创建副本。。。请稍候");
    // The read comes first, because SpendAttack uses up the attack even when it returns false; a
    // failed read costs nothing.
    if (!co_await ReadUnattached() || !SpendAttack())
        co_return;
    BOSSItem raid = NewRaid(difficulty, Entrant::Current());
    // The rule is asked here about the record as read, and handed to Write as well, because others
    // may change the record during the fight. It refers to `raid`, which this coroutine keeps
    // until WaitOV has ended.
    Record::Rule rule = [&](const TeamBoss& fresh, const Entrant&) { return CreateRefusal(fresh, raid); };
    if (!tboss.Allows(rule) || !co_await WaitOV(raid, rule))
        co_return;
    Hide("Dialog");
    Game().ShowTip("创建副本成功");
}

void Artifact::OfferToJoin(const BOSSItem& raid) {
    if (raid.IsClosed())
        return Game().ShowTip("副本已经通关，无法加入2");
    Game().Confirm(
        "是否要加入 <color=red>" + Untagged(raid.captain.masterNick) + " </color>的队伍\n难度为" +
            DifficultyText(raid) +
            "\n加入队伍后会自动参与攻打副本，并且无法退出当前队伍，直到副本创建后的24小时或者副本通关领取奖励",
        [this, raid] { Enqueue(Join(raid)); });
}

// Takes the raid by value, since a reference could dangle while the task is suspended.
Task Artifact::Join(BOSSItem raid) {
    if (!co_await ReadUnattached())
        co_return;
    Record::Rule rule = [&](const TeamBoss& fresh, const Entrant& me) { return JoinRefusal(fresh, raid, me); };
    // A role that has hit this raid's boss and left belongs to the raid again.
    if (rule(*tboss, Entrant::Current()) == HitAlready) {
        SetOwnRaid(*Player::current->log, &raid);
        Game().SaveGame(false);
    }
    // Allows comes before SpendAttack, so a refusal doesn't use up the attack. WaitOV gets the
    // raid as just read, not the copy from the time the button was filled.
    if (tboss.Allows(rule) && SpendAttack())
        co_await WaitOV(*tboss->Find(raid), rule);
}

bool Artifact::SpendAttack() {
    Entrant me = Entrant::Current();
    // The exchange stands first, so that every call sets `netError`; its old value tells whether
    // an attack was already spent.
    bool spent = std::exchange(netError, true) && !GameConfig::EditorVersion();
    if (spent)
        Game().ShowRollTip(StartAgain);
    if (!LevelAtLeast(me, 261).met)
        Game().ShowRollTip("261级才可参与");
    return !spent && AllMet(AttackConditions(me));
}

TaskOf<bool> Artifact::WaitOV(BOSSItem raid, Record::Rule rule) {
    Player& role = *Player::current;
    Foe boss = GetMonster(raid);
    Assault assault = Fight(role, boss);
    auto book = [&](TeamBoss& fresh, const Entrant& me) { ApplyAttack(fresh, raid, me, assault.damage); };
    // Must precede the write: if the record takes the attack but no answer comes back, this note
    // is all that Read can go by.
    unanswered::Note(role, AttackNote, AttackOn(raid));
    if (!co_await tboss.Write(std::move(rule), book))
        co_return false;
    Enlist(role, raid);
    // Must come before the fight is moved away below. Damage equal to the boss's life already
    // counts as a victory.
    assault.Summarize(assault.damage, boss, assault.damage >= boss.life);
    AssaultWindow::PlayFight("BossLog", LandOf(raid), boss, std::move(assault.fight), {"----", "每次副本可以攻打1次"});
    co_return true;
}

// ---- the role's own

TaskOf<bool> Artifact::ReadOwn() {
    bool read = co_await Read();
    // Tests the record and not `read`, so a refused read doesn't bring this tip while a record is
    // at hand.
    if (!tboss)
        Game().ShowTip("服务器未连接");
    co_return read;
}

Task Artifact::ViewMy() {
    if (!co_await ReadOwn())
        co_return;
    const BOSSItem* raid = OwnRaid(*tboss, Entrant::Current());
    if (!raid)
        co_return Game().ShowTip("你还没有加入队伍");
    // Filled before the question, so the ranking is ready when the player agrees to see it.
    OnCanvas("BossRankHelp").GetBelow<StandingsView>()->Set(Rank(*raid, Entrant::Current()));
    Game().Confirm(
        Progress(*raid), [] { OnCanvas("BossRankHelp").Show(); }, "查看排行");
}

Task Artifact::GetReward() {
    // The qualifier is needed: inside the class, the plain name means this method.
    if (co_await ReadOwn())
        raids::GetReward(*tboss, Entrant::Current());
}
