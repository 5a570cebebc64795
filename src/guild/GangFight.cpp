/*
 * Works out a whole fight inside GangJoin::UpdateGang, then settles it on the role and plays its
 * log back. The order in Fight matters: lock, remember the old counts, settle, save, show. On
 * leaving, QueryMy fetches the guild again and compares it with the remembered cCyc and nnn, so
 * the report tells what was really counted.
 */
#include "guild/GangFight.h"
#include "battle/Fighters.h"
#include "engine/Numbers.h"
#include "guild/GangJoin.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/World.h"
#include "shell/BackgroundMusic.h"

namespace {
constexpr double SecondsPerLine = 0.2;

const Registered<GangFight> registered{"GangFight"};

GangFight& View() {
    return *GangJoin::Instance->node.GetBelow<GangFight>();
}

int OwnRounds() {
    const GangGroup* own = GangJoin::CurrentGang()->Member(Player::current->id);
    return own ? own->cycleCount : 0;
}
}

void GangFight::Start() {
    OnClick("Return", [this] { Return(); });
}

bool GangFight::IsLocked() {
    return View().netError;
}

Task GangFight::Fight() {
    if (IsLocked())
        co_return Game().ShowRollTip("请重进游戏尝试");
    BossFight fight;
    auto attack = [&](Gang& fresh) {
        DateTime now = ServerTime();
        std::string refusal = FightBossRefusal(fresh, *Player::current, now);
        // A refused attack leaves fight as it was, and nothing is struck.
        if (refusal.empty())
            fight = FightBoss(fresh, *Player::current, now, Random::Dice(), GuildFestival());
        return refusal;
    };
    auto written =
        co_await GangJoin::UpdateGang(attack, [&] { return Deed{.kind = Deed::Fought, .tallies = fight.tallies}; });
    if (!written.AcceptedOrTellWhy())
        co_return;

    GangFight& view = View();
    // The lock is set only by an accepted fight; the editor version never locks, so fights can be
    // repeated there.
    view.netError = !GameConfig::EditorVersion();
    // The accepted guild already counts this fight, so its strikes are taken off again: 75 rounds
    // with 25 new strikes give 50.
    view.cCyc = OwnRounds() - fight.tallies.strikes;
    Game().ShowRollTip("当前BOSS累计攻击回合为：" + numbers::Text(view.cCyc));
    // Read this before Settle, or a gain made there would be missing from the difference in
    // QueryMy.
    view.nnn = Player::current->mo->GWL1;
    GangJoin::Instance->CloseShop();
    fight.Settle(*Player::current);
    Game().SaveGame(true);
    view.ShowLog(std::move(fight));
}

void GangFight::ShowLog(BossFight fight) {
    node.Show();
    // The role may have left the guild's pages during the wait. The log is then dropped, as the
    // fight is already settled and saved.
    if (!node.IsVisible())
        return;
    const Player& role = *Player::current;
    std::string boss = "Lv." + numbers::Text(fight.level) + " " + BossName(fight.level, GuildFestival());
    BackgroundMusic::PlayMusicByName("Battle");
    speed = SecondsPerLine;
    SetPlace("Land/war/山门", "山门之前");
    Begin(RoleSide(role), {boss + "[BOSS]", BossLife(fight.level), BossPortrait(fight.level, GuildFestival())});
    ShowLife(Fighter::Enemy, fight.life);
    ShowExp(role.Exp(), role.maxExp);
    ShowProgress(1, 1);
    ShowRollTip("你遇到了" + boss);
    StopTasks();
    Run(Tell(std::move(fight.fightLog)));
}

Task GangFight::Tell(FightLog fight) {
    co_await PlayBack(std::move(fight));
    co_await Conclude(std::vector<std::string>(5, "----"));
}

void GangFight::Hidden() {
    BackgroundMusic::PlayMusicByName("Normal");
}

void GangFight::Return() {
    GangJoin::Instance->SelectNode("Content");
    // This view has just been left, so the query runs on GangJoin; the counts are passed as
    // copies.
    GangJoin::Instance->Run(QueryMy(cCyc, nnn));
}

// Tells what the server has counted.
Task GangFight::QueryMy(int roundsBefore, int powerBefore) {
    if (!co_await GangJoin::GetGang())
        co_return;
    int rounds = OwnRounds(), power = Player::current->mo->GWL1;
    std::string report = rounds > roundsBefore ? "你本次攻击回合为：" + numbers::Text(rounds - roundsBefore)
                                               : "你本次攻击可能无效，原因可能是服务器问题或者手机网络问题";
    report += "\n当前BOSS累计攻击回合为：" + numbers::Text(rounds);
    if (GuildFestival() && rounds > roundsBefore)
        report += "\n本次威力值为：" + numbers::Text(power - powerBefore) + "\n当前威力值为：" + numbers::Text(power);
    Game().ShowDialog({.text = report, .insistent = true});
    Game().ShowRollTip(report);
}
