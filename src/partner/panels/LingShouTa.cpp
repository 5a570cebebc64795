/*
 * Runs the tower climb as a single coroutine. A click asks whether the next floor may be fought,
 * then hands Climb to the battle panel, and the climb goes on floor after floor until one is lost,
 * none can be fought or StopClimbing clears the flag that both share.
 */
#include "partner/panels/LingShouTa.h"
#include "partner/Tower.h"
#include "partner/Words.h"
#include "partner/panels/StartBattle2.h"

namespace partner {
namespace {
const Registered<LingShouTa> registered{"LingShouTa"};

// With lingshouLV at 4 the card announces floor 5. Null means that no floor is left.
const TowerFloor* NextFloor() {
    return RowAt(ThePartner().tables.lingshoulist, ThePartner().pc.lingshouLV);
}
}

void LingShouTa::Start() {
    OnClick("Battle", [this] { StartFight(); });
    OnClick("Clear", [] { SweepTower(ThePartner()); });
}

void LingShouTa::Fill() {
    const PlayerCopy& pc = ThePartner().pc;
    const TowerFloor* next = NextFloor();
    SetText("Title", TowerSummary(ThePartner()));
    SetText("Next",
            next ? "第" + Text(pc.lingshouLV + 1) + "层 " + Lv(next->beast.level) + next->beast.nick : AtTheTop);
    SetText("Clear", pc.clearLST ? "已扫荡" : "扫荡");
}

void LingShouTa::StartFight() {
    if (ThePartner().Refuses(FloorRefusal(ThePartner())))
        return;
    // Set before Interrupt, because Climb's loop tests it first and would otherwise end at once.
    climbing = true;
    StartBattle2& battle = The<StartBattle2>();
    if (battle.Interrupt(Climb()))
        return;
    battle.ShowView(); // of this climb, or of an event's fight
    ThePartner().world.ShowToast("眼前这一场还没打完");
}

Task LingShouTa::Climb() {
    StartBattle2& battle = The<StartBattle2>();
    FightView& view = battle.View();
    while (climbing) {
        // Read before the fight: the loop counts on FightFloor to raise lingshouLV, after which
        // the title would name the wrong floor.
        int floor = ThePartner().pc.lingshouLV + 1;
        auto bout = FightFloor(ThePartner());
        if (!bout)
            co_return;
        view.SetPlace("Land/heaven/灵兽塔", "灵兽塔 · 第" + Text(floor) + "层");
        co_await battle.ShowBout(*bout);
        if (!bout->fight.thiswin)
            co_return view.ShowRollTip("挑战失败，战斗中止");
        ThePartner().world.ShowToast(bout->news);
        view.ShowRollTip("正在打扫战场");
        co_await Seconds(1);
        // StopClimbing may have been called during the waits above.
        if (climbing)
            view.ShowRollTip("开始挑战下一层灵兽塔");
    }
}

}
