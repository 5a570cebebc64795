/*
 * Runs the partner's fights as tasks, one after the other, and shows them in the FightView. A
 * request from the player or a guest ends in Begin, which replaces the running task; `doing`
 * records what kind is running, and End clears it. FightStage settles a stage's outcome before
 * anything is shown, so Challenge and Farm only play back the result and choose what follows.
 * After a normal stage, or a guest that interrupted farming, control passes into Farm, which loops
 * until there is no bout or its task is stopped.
 */
#include "partner/panels/StartBattle2.h"
#include "battle/Fighters.h"
#include "model/World.h"
#include "partner/Stages2.h"
#include "partner/Words.h"
#include "partner/panels/FightPage.h"

namespace partner {
namespace {
// Serves both as the view's speed and as the rest after a playback in ShowBout.
constexpr double SecondsPerLine = 0.2;
const Registered<StartBattle2> registered{"StartBattle2"};
}

void StartBattle2::Enter() {
    View().speed = SecondsPerLine;
    View().keepsLog = true;
    View().numberText = [](double number) { return ConvertNum2(numbers::ToFloat(number)); };
}

bool StartBattle2::AllowsSpeed() {
    if (IsFighting())
        Game().ShowTip("伙伴战斗时无法使用神行");
    return !IsFighting();
}

FightView& StartBattle2::View() {
    return *OnScreen("Fight/Fighting").Get<FightView>();
}

void StartBattle2::ShowView() {
    The<FightPage>().SelectFunction("Fighting");
}

// ---- what the player asks for

void StartBattle2::EnterBattleState(int stage) {
    auto bout = FightStage(ThePartner(), stage);
    if (!bout)
        return ThePartner().world.ShowTip(AtTheTop);
    // Set before Begin, because the task started there clears it again when a normal stage was
    // lost.
    nextOffered = true;
    // After a normal stage Challenge runs on into Farm without another Begin, so the state has to
    // be Farming from the start.
    Begin(ChainOf(stage) == Chain::Normal ? Doing::Farming : Doing::OneStage, Challenge(stage, std::move(*bout)));
}

void StartBattle2::NextFight() {
    int stage = ThePartner().pc.normalLV;
    if (MonsterAt(ThePartner().tables, stage))
        View().ShowRollTip(Red("》》》》》开始挑战下一关《《《《《"));
    EnterBattleState(stage);
}

void StartBattle2::HangUp() {
    auto opponent = MonsterAt(ThePartner().tables, ThePartner().pc.autoMapBattle);
    // While farming, the running task is left alone, so a repeated call doesn't restart its pause.
    if (doing == Doing::Farming || !opponent)
        return ShowView();
    // Farm opens with a pause, so place and opponent are set here; otherwise the view would keep
    // the previous ones until the first fight.
    GoTo(ThePartner().pc.autoMapBattle, *opponent);
    Face(*opponent);
    Begin(Doing::Farming, Farm());
}

void StartBattle2::Exit() {
    StopTasks();
    End();
}

bool StartBattle2::Interrupt(Task guest) {
    if (IsInterrupted())
        return false;
    // Host receives a copy of `doing` before Begin overwrites it with Guest; that copy tells it
    // whether to resume farming.
    Begin(Doing::Guest, Host(std::move(guest), doing));
    return true;
}

void StartBattle2::Begin(Doing what, Task task) {
    StopTasks();
    doing = what;
    Run(std::move(task));
    ShowView();
}

// Leaves the tasks alone, since Challenge, Farm and Host call it from inside the running one. Exit
// stops them first.
void StartBattle2::End() {
    doing = Doing::Nothing;
    ThePartner().world.RefreshScreen();
}

// ---- the fights

Task StartBattle2::Challenge(int stage, Bout bout) {
    bool won = bout.fight.thiswin;
    Chain chain = ChainOf(stage);
    if (chain == Chain::Normal && !won) {
        nextOffered = false;
        bout.after.push_back("<color=grey>变强以后，可在关卡页再次挑战</color>");
    }
    // Copied now, because the next line moves the bout away.
    std::string news = bout.news;
    co_await ShowStageBout(stage, std::move(bout));
    if (chain == Chain::Normal)
        co_return co_await Farm();
    if (won)
        ThePartner().world.ShowTip(news);
    co_await Pause();
    End();
    if (won && View().node.IsShown())
        The<FightPage>().SelectFunction(chain == Chain::Copy ? "SelectCopyMonster" : "SelectBOSSMonster");
}

// Fights the best beaten monster again and again. The pause comes first, or the player could skip it by stopping and
// starting again.
Task StartBattle2::Farm() {
    while (true) {
        co_await Pause();
        int stage = ThePartner().pc.autoMapBattle;
        auto bout = FightStage(ThePartner(), stage);
        if (!bout)
            co_return End();
        co_await ShowStageBout(stage, std::move(*bout));
    }
}

Task StartBattle2::Host(Task guest, Doing before) {
    co_await guest;
    if (before != Doing::Farming)
        co_return End();
    doing = before;
    ThePartner().world.RefreshScreen();
    co_await Farm();
}

// Takes 1 + 1 = 2 seconds up to and including FullyPaidWins wins a day, and 1 + 2 + 1 = 4 seconds
// beyond that.
Task StartBattle2::Pause() {
    co_await Seconds(1);
    if (ThePartner().pc.dayHitCount > FullyPaidWins)
        for (const char* line : {"正在寻找怪物3，1000个怪之后是3秒", "正在寻找怪物2"}) {
            View().ShowRollTip(line);
            co_await Seconds(1);
        }
    View().ShowRollTip("正在打扫战场");
    co_await Seconds(1);
}

// ---- showing the fights

Task StartBattle2::ShowStageBout(int stage, Bout bout) {
    GoTo(stage, bout.monster);
    co_await ShowBout(std::move(bout));
}

void StartBattle2::GoTo(int stage, const Monster2& opponent) {
    // The stage must have a place in the tables, since the result is dereferenced at once.
    const MapNormal& place = *PlaceOf(ThePartner().tables, stage);
    View().SetPlace(LandOf(place.nick), place.nick + " · " + opponent.introduce);
}

Task StartBattle2::ShowBout(Bout bout) {
    FightView& view = View();
    Face(bout.monster);
    view.ShowRollTip("\n你遇到了" + Lv(monster.level) + monster.nick);
    // Only the fight is moved out; `after` and `drop` are still needed below.
    co_await view.PlayBack(std::move(bout.fight));
    co_await Seconds(SecondsPerLine);
    for (const std::string& line : bout.after)
        view.ShowRollTip(line);
    if (!bout.drop.empty()) {
        view.ShowRollTip(bout.drop);
        ThePartner().world.AddChat(bout.drop);
    }
    ShowBars();
}

void StartBattle2::Face(const Monster2& opponent) {
    const PlayerCopy& pc = ThePartner().pc;
    monster = opponent;
    View().Begin({Lv(pc.level) + " " + pc.nick, pc.maxHp, PortraitOf(pc)},
                 {Lv(monster.level) + " " + monster.nick, monster.maxHp, ::PortraitOf(monster.nick)});
    // Bars that are already visible keep their old values until ShowBout refreshes them after the
    // playback.
    if (!View().node.At("Exp").IsShown())
        ShowBars();
}

void StartBattle2::ShowBars() {
    const PlayerCopy& pc = ThePartner().pc;
    View().ShowExp(pc.exp, pc.maxExp);
    View().ShowProgress(pc.dayHitCount, FullyPaidWins, "今日击杀");
}

}
