/*
 * Lists the levels or bosses of the immortal realm, fights the chosen one, and moves the role in
 * and out through the gate. The number of stages won decides what is listed, so a win shows its
 * successor the next time ShowStages runs. A fight is computed and its win saved before RealmLog
 * starts to replay it. The gate keeps its side in soarState, which has to change before ShowLists
 * opens the lists.
 */
#include "battle/SoarFight.h"
#include "battle/RealmFight.h"
#include "battle/RealmLog.h"
#include "battle/StartBattle.h"
#include "engine/Numbers.h"
#include "model/Gates.h"
#include "model/Player.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr int Slots = 12;
constexpr auto Invitation =
    "进入仙界之后将开启新的关卡、副本、秘境和BOSS，新的关卡、副本、秘境和BOSS与之前的精力、副本刷新卡、秘境刷新卡和BOSS"
    "刷新卡没有联系。仙界的关卡、副本、秘境和BOSS首次通关可获得首通奖励，之后只要<color=red>一键扫荡</color>即可";

const Registered<SoarFight> registered{"SoarFight"};
const Registered<Soar> gate{"Soar"};

// Shows the fight lists for the side of the gate that the role is on.
void ShowLists() {
    Game().SelectDownFuction("Fight");
    StartBattle::instance->ReopenList();
}
}

void SoarFight::Start() {
    OnClick("Return", [] { StartBattle::instance->CloseList(); });
    OnClick("OneKey", [] { Game().ShowTip(SweptOnceADay); });
}

void SoarFight::ShowStages(const std::string& tab) {
    bosses = tab == "BOSS";
    auto stages = bosses ? RealmBosses() : RealmLevels();
    const MMOrpg& mo = *Player::current->mo;
    // The list ends at the next stage to beat and reaches back over at most 12. With no wins, next
    // and first are both 1 and one slot shows; with 20 wins, the slots hold stages 10 to 21.
    int next = static_cast<int>((bosses ? mo.boss : mo.normalLV).size()) + 1, first = std::max(next - Slots + 1, 1);
    for (int slot = 0; slot < Slots; slot++) {
        Object& place = At("NormalLevelItem" + std::to_string(slot));
        bool used = !stages.empty() && first + slot <= next;
        place.Show(used);
        if (!used)
            continue;
        // The remainder keeps the index inside the list when next is one past the end. An empty
        // list never gets here, because used is false then.
        const Monster& stage = stages[static_cast<std::size_t>(first + slot - 1) % stages.size()];
        place.Child(0).SetText(stage.nickName);
        place.Child(1).SetText("怪物等级：" + numbers::Text(stage.level));
        // The click handler keeps its own copy of the stage, as the list is gone when ShowStages
        // returns.
        place.SetOnClick([this, stage] { StartFight(stage); });
    }
    SetText("More", next > std::ssize(stages) ? "已经全部打赢，签到时自动扫荡" : "打赢最后一处，下一处才出现");
    node.Show();
}

void SoarFight::StartFight(const Monster& stage) {
    // FightRealmStage takes a monster it may change, so the listed stage is copied first.
    Monster opponent = stage;
    FightLog fight = FightRealmStage(*Player::current, opponent);
    if (fight.thiswin) {
        Game().UpdateTopUI(false, false);
        Game().SaveGame(false);
    }
    RealmLog& log = RealmLog::OpenFrom(node);
    log.Run(log.Tell(std::move(fight), std::move(opponent)));
}

void Soar::Created() {
    Instance = this;
    OnClick("Enter", [this] { EnterGate(); });
    OnClick("SoarOut", [this] { Leave(); });
}

void Soar::Destroyed() {
    // If another gate has already put itself into Instance, that pointer must stay.
    if (Instance == this)
        Instance = nullptr;
}

void Soar::Refresh() {
    const Player& role = *Player::current;
    Show("Enter", role.level >= gates::ImmortalRealm && role.mo->soarState == 0);
    Show("SoarOut", role.mo->soarState != 0);
}

void Soar::EnterGate() {
    if (Player::current->level < gates::ImmortalRealm)
        return Game().ShowTip("255级才可进入仙界之门");
    Game().Confirm(Invitation, [] {
        Player::current->mo->soarState = 1;
        // Counts each confirmed entry; Leave doesn't take it back.
        Player::current->xo->xjC += 1;
        Game().ShowRollTip("进入了仙界");
        ShowLists();
    });
}

void Soar::Leave() {
    Player::current->mo->soarState = 0;
    ShowLists();
}
