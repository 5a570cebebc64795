/*
 * Lists the dream realms, opens one over the list, and lets the player sweep or fight in it. The
 * rules live in the dreams functions; here their answers are drawn and presses are passed on.
 * Nearly every action ends in UpdateUI, which redraws all the doors and the realm that is open.
 * The log of a fight hangs on the canvas outside this page, so it is wired and hidden separately.
 */
#include "challenges/DreamLand.h"
#include "challenges/PetFight.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/Facts.h"
#include "shell/Panel.h"
#include <algorithm>

using namespace dreams;

namespace {
constexpr double KeyRests = 0.2; // seconds: the second tap of a double tap would fight after the sweep

const Registered<DreamLand> registered{"DreamLand"};

Player& Role() {
    return *Player::current;
}

// Uses the same test as SweepOrFight, so the label tells what the key will do.
std::string ActionLabel(const Realm& realm) {
    return WaitsForSweep(Role(), realm) ? "扫荡" : "战斗";
}
}

void DreamLand::Start() {
    DrawBallOrder(Role());
    for (const Realm& realm : Realms) {
        OnClick(realm.door, [this, &realm] { Enter(realm); });
        At(realm.key).At("Key").OnClick([this, &realm] { Run(SweepOrFight(realm)); });
        // The floor is looked up at the press, so the monster shown is the one that the next fight
        // would meet.
        At(realm.key).At("Query").OnClick(
            [&realm] { PetFight::ViewMonster(GetMonster(CurrentFloor(Role(), realm), realm)); });
    }
    OnClick("OneKey", [this] {
        SweepAll(Role());
        UpdateUI();
    });
    // The floor may have changed during a fight, so the page is redrawn on the way back from its
    // log.
    OnCanvas("PetLog/Return").OnClick([this] { UpdateUI(); });
}

void DreamLand::Shown() {
    // The views are closed before the drawing, since UpdateUI draws any realm that it finds shown.
    for (const Realm& realm : Realms)
        Hide(realm.key);
    UpdateUI();
}

void DreamLand::Hidden() {
    OnCanvas("PetLog").Hide();
}

void DreamLand::Enter(const Realm& realm) {
    // Undoes the lock of SweepOrFight in case its task ended before the key was released.
    At(realm.key).At("Key").SetInteractable(true);
    Show(realm.key);
    UpdateUI();
}

Task DreamLand::SweepOrFight(const Realm& realm) {
    if (WaitsForSweep(Role(), realm)) {
        Game().ShowTipALL(Sweep(Role(), realm));
        Game().SaveGame(false);
    } else {
        OnCanvas("PetLog").Get<PetFight>()->FightIn(realm);
    }
    // Drawn before the key rests. A successful sweep puts the current floor past the best one, so
    // the label changes from sweep to fight at once, and a quick second tap would start that
    // fight.
    UpdateUI();
    Object& key = At(realm.key).At("Key");
    key.SetInteractable(false);
    co_await RealSeconds(KeyRests);
    key.SetInteractable(true);
}

void DreamLand::UpdateUI() {
    const Player& role = Role();
    for (const Realm& realm : Realms) {
        ShowDoor(realm);
        // Only the open view is filled, which spares building monsters for views that nobody sees.
        if (At(realm.key).IsShown())
            ShowRealm(realm);
    }
    bool waits = std::ranges::any_of(Realms, [&](const Realm& realm) { return WaitsForSweep(role, realm); });
    SetText("Sweeps", waits ? "今日还能扫荡" + numbers::Text(role.mo->HJcount) + "次" : "打过的层数，签到后可以扫荡");
}

void DreamLand::ShowDoor(const Realm& realm) {
    const Player& role = Role();
    Object& door = At(realm.door);
    door.At("Title").SetText(realm.name);
    door.At("Note").SetText(std::string("扫荡得") + realm.pays + " · 最高" + numbers::Text(BestFloor(role, realm)) +
                            "层");
    door.At("State").SetText(IsComplete(role, realm) ? "已通关" : ActionLabel(realm));
    Layouter::SetStyles(door.At("State"), WaitsForSweep(role, realm) ? "tag tag-open" : "tag");
    // The key belongs to the realm's view, but its label is kept up to date here even while the
    // view is hidden.
    At(realm.key).At("Key/Text").SetText(ActionLabel(realm));
}

void DreamLand::ShowRealm(const Realm& realm) {
    Object& view = At(realm.key);
    // Hiding the view also keeps the next UpdateUI from coming here again, so the congratulation
    // appears once for each time the realm is entered.
    if (IsComplete(Role(), realm)) {
        view.Hide();
        return Game().ShowTip(Congratulation(realm));
    }
    int floor = CurrentFloor(Role(), realm);
    Monster monster = GetMonster(floor, realm);
    view.At("monster").SetSprite("DrMonsterLv1/" + monster.id);
    view.At("name").SetText(monster.nickName);
    view.At("MapLv").SetText(realm.name + ("第" + numbers::Text(floor) + "层"));
    view.At("Text").SetText(std::string("通关后每次签到都可以扫荡，扫荡可获得：\n大量") + realm.pays +
                            "、1%获得1-5星龙珠");
    ShowFacts(view.At("Monster"), {{"生命", ConvertNum2(monster.maxHp2)},
                                   {"攻击", ConvertNum2(monster.attack2)},
                                   {"防御", ConvertNum2(monster.defence2)}});
    // These figures let the player foresee a fight: 15 rounds at 60 a strike make 900, too little
    // for a monster with 1000 life.
    ShowFacts(view.At("Climb"), {{"最高层数", numbers::Text(BestFloor(Role(), realm))},
                                 {"回合上限", numbers::Text(Rounds(Role()))},
                                 {"我的一击", ConvertNum2(DealtTo(monster, Role()))}});
}
