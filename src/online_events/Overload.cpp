/*
 * Runs the page of the twilight boss, where attack and reward are two separate paths over the
 * record `wb`. WaitOV reads it, fights the boss as read, writes the attack and only then concludes
 * it for the role and saves. GetReward claims from a fresh read, but not once netError is set by a
 * fight, which nothing here clears again. `pressed` merely tells Fill how to show the attack
 * button.
 */
#include "online_events/Overload.h"
#include "model/GameConfig.h"
#include "model/World.h"
#include "online_events/AssaultWindow.h"
#include "shell/StandingsView.h"

using namespace twilight;

namespace {
constexpr std::size_t NamedInTheLog = 10;
const Registered<Overload> registered{"Overload"};
}

void Overload::Start() {
    OnClick("JoinFight", [this] { JoinFight(); });
    OnClick("GetReward", [this] { Collect(GetReward()); });
    OnClick("Rank", [this] { Enqueue(Refresh()); });
}

Task Overload::Refresh() {
    if (MayLook(Entrant::Current()).met && co_await wb.Read(Maintenance))
        Game().ShowRollTip(RankRefreshed);
}

Task Overload::Fetch() {
    if (MayLook(Entrant::Current()).met)
        co_await wb.Read(Maintenance);
}

void Overload::Fill() {
    Entrant me = Entrant::Current();
    // The button is drawn before the check for a record, so it also appears when none could be
    // read.
    ShowAttack("JoinFight", pressed, AttackConditions(me), wb ? NextAttack(*wb, me) : "");
    if (!wb)
        return;
    ShowBoss(GetMonster(*wb), StateOf(*wb, me));
    Show("Banner/Life", wb->output);
    node.GetBelow<StandingsView>()->Set(OverloadRank(*wb, me));
}

void Overload::JoinFight() {
    if (Player::current->level > LastLevel)
        return Game().ShowTip("等级超过650级，无法参与此活动");
    // A press counts even when the conditions aren't met, but not when too many requests wait.
    pressed = !AllMet(AttackConditions(Entrant::Current())) || Enqueue(WaitOV());
    Fill();
}

Task Overload::WaitOV() {
    if (!co_await wb.Read(AttackRefusal))
        co_return;
    Player& role = *Player::current;
    Foe boss = GetMonster(*wb);
    // The blows are rolled once, against the boss as read; ApplyAttack then enters the same attack
    // into the record being written. `outcome` is filled there, so it means nothing unless the
    // write succeeded.
    Attack attack = Fight(role, boss, EntryOf(*wb, Entrant::Current()));
    Outcome outcome;
    if (!co_await wb.Write(AttackRefusal,
                           [&](auto& fresh, const Entrant& me) { outcome = ApplyAttack(fresh, me, attack); }))
        co_return;
    // In the editor version the reward can be claimed right after the fight.
    netError = !GameConfig::EditorVersion();
    Conclude(role, attack, boss, outcome);
    Game().SaveGame(true);
    // Conclude still needs the attack, so its fight is moved out only here.
    AssaultWindow::PlayFight("NewLog", "Land/autumn/黄昏", boss, std::move(attack.fight),
                             {"每天可以攻打2次", "第一次随便打", "第二次最好在boss血量60%以下",
                              "触发越战越勇技能后血量越少伤害越高", "----", "----", "----"});
}

Task Overload::GetReward() {
    if (netError)
        co_return Game().ShowRollTip(StartAgain);
    // Refusals that need no record come first and spare a read.
    if (std::string shut = ClaimRefusalWithoutRecord(Entrant::Current()); !shut.empty())
        co_return shut == NoRewardDay ? Game().ShowRollTip(shut) : Game().ShowTip(shut);
    if (!MayLook(Entrant::Current()).met || !co_await wb.Read(ClaimRefusal))
        co_return;
    std::string prize = Claim(*wb, Entrant::Current());
    // Without a prize nothing has to be refreshed or saved.
    if (prize.empty())
        co_return;
    Game().UpdateTopUI(true, true);
    Game().SaveGame(false);
    Game().SelectDownFuction("Fight");
    Game().ShowRollTip(OverloadRank(*wb, Entrant::Current()).Best(NamedInTheLog) + "\n" + prize);
    Game().ShowTip(prize);
}
