/*
 * Replays a fight that has already been decided, on the page that takes the place of the list it
 * was chosen from. OpenFrom swaps the two pages and returns the view; Tell then sets up both sides
 * and plays the log as a task. Return hides the page and reopens the list, once Tell leaves it
 * clickable.
 */
#include "battle/RealmLog.h"
#include "battle/Fighters.h"
#include "battle/Formulas.h"
#include "battle/MonsterQuery.h"
#include "battle/StartBattle.h"
#include "engine/Numbers.h"
#include "model/Player.h"

namespace {
const Registered<RealmLog> registered{"RealmLog"};
}

void RealmLog::Start() {
    numberText = [](double number) { return ConvertRealmNum(numbers::ToFloat(number)); };
    OnClick("MonAtt", [this] { MonsterQuery::instance->CompareInRealm(monster); });
    OnClick("Return", [this] {
        node.Hide();
        StartBattle::instance->ReopenList();
    });
}

RealmLog& RealmLog::OpenFrom(Object& list) {
    Object& log = list.Parent()->At("SoarFightLog");
    list.Hide();
    log.Show();
    OnCanvas("Fight/BigLog").Hide(); // every fight has the page to itself
    return *log.Get<RealmLog>();
}

Task RealmLog::Tell(FightLog fight, Monster opponent, bool mayLeave) {
    constexpr double breath = 0.1;
    monster = std::move(opponent);
    At("Return").SetInteractable(mayLeave);
    // The part of the name before "·" picks the scenery; a name without it is used whole.
    SetPlace("Land/heaven/" + monster.nickName.substr(0, monster.nickName.find("·")));
    Begin(RoleSide(*Player::current), EnemySide(monster));
    ShowExp(Player::current->Exp(), Player::current->maxExp);
    // Read before the log is moved into PlayBack.
    bool won = fight.thiswin;
    co_await PlayBack(std::move(fight), 1);
    if (won)
        co_await Seconds(breath);
    At("Return").SetInteractable(true);
}
