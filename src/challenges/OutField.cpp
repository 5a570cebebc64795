/*
 * Lets the role climb a tower in fights that are shown one by one, or sweep it in quick batches.
 * Both run as tasks, and `doing` keeps them from running at once. They share the role's floor,
 * Sky3: the climb reads it anew before each fight, and ShowFloor builds the page from it. Stop is
 * the common way out, which ends the tasks, hides the fight, saves and frees the buttons; Hidden
 * calls it too when something still runs.
 */
#include "challenges/OutField.h"
#include "battle/Fighters.h"
#include "battle/Formulas.h"
#include "battle/MonsterQuery.h"
#include "battle/StartBattle.h"
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "model/ItemNames.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "shell/Facts.h"
#include "shell/Notifier.h"
#include "shell/ZederAvar.h"

using namespace tower;

namespace {
constexpr double BetweenFloors = 0.1, BetweenBatches = 0.2; // seconds
constexpr int BatchesPerRecount = 3, PowderSpeed = 10;
constexpr int PowderSource = -1; // source

const Registered<OutField> registered{"OutField"};

Player& Role() {
    return *Player::current;
}

std::string FloorText(std::int64_t floor) {
    return "第" + numbers::Text(floor) + "层";
}

std::string SweptSoFar() {
    return "扫荡结束，当前为通天塔" + numbers::Text(Role().Sky3()) + "层\n当前战力为<color=orange>" +
           ConvertNum2(Role().ce2) + "</color>";
}
}

void OutField::Start() {
    View().numberText = ConvertNum;
    OnClick("Challenge", [this] { Challenge(); });
    OnClick("AutoQuick", [this] { AskToSweep(); });
    OnClick("StopQuick", [this] { Stop(); });
    OnClick("Rush", [this] {
        RushSKY(Role(), false);
        Game().UpdateTopUI(false, true);
        ShowFloor();
    });
    OnClick("Compare", [this] { Query(GetMonster(Role().Sky3())); });
    OnClick("Return", [] {
        Game().UpdateTopUI(true, true);
        StartBattle::instance->CloseList();
    });

    // Compares with the opponent on show. The role's floor may already have changed, since the
    // fight is decided before it is played back.
    OnClick("BGClick/Query", [this] { Query(monster); });
    OnClick("BGClick/Return", [this] { SpeedUp(); });
    OnClick("BGClick/Return2", [this] {
        Stop();
        Game().SaveGame(true);
    });
}

void OutField::Shown() {
    ShowFloor();
}

void OutField::Hidden() {
    if (doing != Doing::Nothing)
        Stop();
}

// ---- the climb

void OutField::Challenge() {
    // `doing` is tested first, so NormalFight isn't called while something else runs.
    if (doing == Doing::Nothing && NormalFight(Role())) {
        doing = Doing::Climbing;
        Run(Climb());
    }
    ShowFloor();
}

Task OutField::Climb() {
    FightView& view = View();
    Show("BGClick");
    do {
        monster = GetMonster(Role().Sky3());
        view.SetPlace("Land/heaven/通天塔", "通天塔 · " + FloorText(monster.level));
        view.Begin(RoleSide(Role()), {"Lv." + numbers::Text(monster.level) + " " + monster.nickName, monster.maxhp,
                                      PortraitOf(monster.nickName)});
        view.ShowExp(Role().Exp(), Role().maxExp);
        FightLog fight = StartFight(Role());
        // Read now, because `fight` is moved into the playback below.
        bool won = fight.thiswin;
        Game().UpdateTopUI(false, false);
        // The result is saved before it is shown, so leaving during the playback doesn't undo it.
        Game().SaveGame(false);
        co_await view.PlayBack(std::move(fight), 1);
        // After a defeat the fight stays on the screen and `doing` stays Climbing until Stop is
        // called.
        if (!won)
            co_return;
        co_await Seconds(BetweenFloors);
    } while (!StopAtTheTop(Role()));
}

void OutField::SpeedUp() {
    Trade powder;
    powder.Take(SpeedPowder, 1);
    if (!powder.CanPay())
        return Game().ShowTip("该道具数量不足");
    if (Clock::Scale() >= PowderSpeed)
        return Game().ShowRollTip("已经是十倍速了");
    // The game may refuse to run faster, and the powder is then kept.
    Game().SetTime(PowderSpeed);
    if (Clock::Scale() >= PowderSpeed && powder.Settle(PowderSource))
        ShowFloor();
}

void OutField::Query(const NewMonster& opponent) {
    MonsterQuery::instance->CompareWithoutChances(
        {"Lv." + numbers::Text(opponent.level) + " " + opponent.nickName, opponent.attack, opponent.defence,
         opponent.maxhp, PlainBlow(Role(), opponent), PlainBlow(opponent, Role())},
        "在通天塔中只有越战越勇和天罚技能生效\n目前的数字单位：亿、兆、京、垓、秭、穰、沟");
}

// ---- the sweep

void OutField::AskToSweep() {
    Game().Confirm("此功能用于战力大幅提升之后\n点击确认开始快速扫荡，扫荡将会模拟正常战斗\n胜率<=80%时会自动停止",
                   [this] {
                       // The dialog may be answered late, so the state is checked here and not
                       // when it opens. SpendTry stands last, so that no try is spent when the
                       // sweep can't start.
                       if (doing != Doing::Nothing || !node.IsVisible() || !SpendTry(Role()))
                           return;
                       doing = Doing::Sweeping;
                       ShowFloor();
                       Run(AFQ());
                   });
}

Task OutField::AFQ() {
    for (int batch = 1;; batch++) {
        // The pause gives control back between batches, so the page can be redrawn and the sweep
        // stopped.
        co_await Seconds(BetweenBatches);
        if (StopAtTheTop(Role()))
            break;
        bool wonAll = QuickFight(Role());
        // Recounts and saves after batches 3, 6, 9 and so on, and at once after a batch that
        // wasn't all won, so that the closing message comes after the recount.
        if (!wonAll || batch % BatchesPerRecount == 0) {
            Game().UpdateTopUI(false, true);
            Game().SaveGame(false);
        }
        ZederAvar::instance->notifier->AddToLog(SweptSoFar());
        if (!wonAll) {
            Game().ShowTip(SweptSoFar() + "\n\n不满足扫荡条件\n需要秒杀怪物或者80%战胜前边50层");
            break;
        }
        ShowFloor();
    }
    Stop();
}

void OutField::Stop() {
    // Tasks end first, so that no climb or sweep goes on once `doing` is cleared. ShowFloor must
    // come after that, because its buttons follow `doing`.
    StopTasks();
    doing = Doing::Nothing;
    Hide("BGClick");
    Game().UpdateTopUI(false, true);
    Game().SaveGame(false);
    ShowFloor();
}

// ---- the page

void OutField::ShowFloor() {
    const Player& role = Role();
    NewMonster guard = GetMonster(role.Sky3());
    SetText("Floor", role.Sky3() >= TopFloor ? "已登顶" : FloorText(role.Sky3()));
    At("Guard").SetSprite(PortraitOf(guard.nickName));
    SetText("GuardName", guard.nickName + " 守在这里，30回合内打倒才算赢");
    ShowFacts(
        At("Monster"),
        {{"生命", ConvertNum(guard.maxhp)}, {"攻击", ConvertNum(guard.attack)}, {"防御", ConvertNum(guard.defence)}});
    // Without a floor above 0, the page names the power at which this way up begins.
    int byPower = FloorByPower(role.ce);
    ShowFacts(At("Climb"), {{"今日次数", numbers::Text(role.skycount)},
                            {"每胜一场", "+" + numbers::Text(FloorsPerWin(role.Sky3())) + "层"},
                            {"扫荡每胜一场", "+" + numbers::Text(FloorsPerSweptWin(role.Sky3())) + "层"},
                            {"战力可直达", byPower > 0 ? FloorText(byPower) : "战力3亿起"}});

    SetText("BGClick/Return", "十倍速 · 神行の散×" + ConvertNum2(role.bag.Count(SpeedPowder)));

    // The two sweep buttons take turns only during a sweep. A climb leaves AutoQuick shown, and
    // the check after its dialog then refuses to start.
    Show("AutoQuick", doing != Doing::Sweeping);
    Show("StopQuick", doing == Doing::Sweeping);
    for (const char* button : {"Challenge", "Rush", "Enter"})
        At(button).SetInteractable(doing == Doing::Nothing);
}

FightView& OutField::View() {
    return *At("BGClick").Get<FightView>();
}
