/*
 * Shows the player's progress on six lines of floors and lets them climb one. The length of a
 * line's won list serves as the level on its button and as the index of the next floor to fight.
 * AttackCopy does the checks, then hands Climb to the log, which runs it as a task.
 */
#include "battle/XianjieSc.h"
#include "battle/RealmFight.h"
#include "battle/RealmLog.h"
#include "battle/StartBattle.h"
#include "engine/Numbers.h"
#include "model/Gates.h"
#include "model/Player.h"
#include "model/World.h"

namespace {
constexpr int Lines = 6;

const Registered<XianjieSc> registered{"XianjieSc"};

// Belongs to the current player, so it is looked up at each use instead of being kept.
std::vector<int>& Won(int line) {
    return (*Player::current->mo).*LineOf(line).won;
}
}

void XianjieSc::Start() {
    for (int line = 1; line <= Lines; line++)
        OnClick("NormalLevelItem" + std::to_string(line - 1), [this, line] { AttackCopy(line); });
    OnClick("Return", [] { StartBattle::instance->CloseList(); });
    OnClick("OneKey", [] { Game().ShowTip(SweptOnceADay); });
}

void XianjieSc::Shown() {
    for (int line = 1; line <= Lines; line++)
        SetText("NormalLevelItem" + std::to_string(line - 1) + "/Text",
                LineOf(line).name + (" Lv." + numbers::Text(static_cast<int>(Won(line).size()))));
}

void XianjieSc::AttackCopy(int line) {
    if (Player::current->level < gates::ImmortalCopies)
        return Game().ShowTip("450级才可挑战仙界副本");
    if (Won(line).size() >= RealmFloors(line).size())
        return Game().ShowTip("你已经完成了当前关卡");
    if (Game().Refuses(RealmFloorRefusal(line)))
        return;
    RealmLog& log = RealmLog::OpenFrom(node);
    log.Run(Climb(log, line));
}

// Fights floor after floor, until a fight is lost, the bag is full or the tower ends.
Task XianjieSc::Climb(RealmLog& log, int line) {
    std::vector<Monster> floors = RealmFloors(line);
    bool won = true;
    // Relies on a won fight making the won list longer; otherwise the same floor would come again.
    // `climbing` is false for the first fight only.
    for (bool climbing = false; won && Won(line).size() < floors.size(); climbing = true) {
        Monster opponent = floors[Won(line).size()];
        auto fight = FightRealmFloor(*Player::current, opponent, line);
        if (!fight)
            co_return;
        won = fight->thiswin;
        // Saved before the telling is awaited, so the win doesn't depend on the log finishing. A
        // lost fight is told as well, then ends the loop.
        if (won) {
            Game().UpdateTopUI(false, false);
            Game().SaveGame(false);
        }
        // Added after the fight, to this copy only; `floors` keeps the plain name.
        opponent.nickName += "[仙界]";
        co_await log.Tell(std::move(*fight), std::move(opponent), climbing);
    }
}
