#include "challenges/DreamLand.h"
#include "challenges/PetFight.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/Facts.h"

using namespace dreams;

namespace {
constexpr double KeyRests = 0.2; // seconds: the second tap of a double tap would fight after the sweep

const Registered<DreamLand> registered{"DreamLand"};

Player& Role() {
    return *Player::current;
}

std::string KeyOf(const Realm& realm) {
    return WaitsForSweep(Role(), realm) ? "扫荡" : "战斗";
}
}

void DreamLand::Start() {
    DrawBallOrder(Role());
    for (const Realm& one : Realms)
        OnClick(one.key, [this, &one] { Enter(one); });
    OnClick("Realm/Key", [this] { Run(PressKey()); });
    OnClick("Realm/Query", [this] { PetFight::ViewMonster(GetMonster(CurrentFloor(Role(), *realm), *realm)); });
    OnClick("OneKey", [this] {
        SweepAll(Role());
        UpdateUI();
    });
}

void DreamLand::Shown() {
    Hide("Realm");
    Hide("PetLog");
    At("Realm/Key").SetInteractable(true);
    UpdateUI();
}

void DreamLand::Enter(const Realm& chosen) {
    realm = &chosen;
    Show("Realm");
    UpdateUI();
}

Task DreamLand::PressKey() {
    if (WaitsForSweep(Role(), *realm)) {
        Game().ShowTipALL(Sweep(Role(), *realm));
        Game().SaveGame(false);
    } else {
        At("PetLog").Get<PetFight>()->FightIn(*realm);
    }
    UpdateUI();
    At("Realm/Key").SetInteractable(false);
    co_await RealSeconds(KeyRests);
    At("Realm/Key").SetInteractable(true);
}

void DreamLand::UpdateUI() {
    const Player& role = Role();
    for (const Realm& one : Realms) {
        Object& card = At(one.key);
        card.At("Title").SetText(one.name);
        card.At("Note").SetText(std::string("扫荡得") + one.pays + " · 最高" + numbers::Text(BestFloor(role, one)) +
                                "层");
        card.At("State").SetText(IsComplete(role, one) ? "已通关" : KeyOf(one));
        Layouter::SetStyles(card.At("State"), WaitsForSweep(role, one) ? "tag tag-open" : "tag");
    }
    bool waits = std::ranges::any_of(Realms, [&](const Realm& one) { return WaitsForSweep(role, one); });
    SetText("Sweeps", waits ? "今日还能扫荡" + numbers::Text(role.mo->HJcount) + "次" : "打过的层数，签到后可以扫荡");
    if (!At("Realm").Shown())
        return;
    if (!IsComplete(role, *realm))
        return ShowRealm();
    Hide("Realm");
    Game().ShowTip(Congratulation(*realm));
}

void DreamLand::ShowRealm() {
    int floor = CurrentFloor(Role(), *realm);
    Monster monster = GetMonster(floor, *realm);
    At("Realm").Get<Image>()->SetSprite(PetFight::LandOf(*realm));
    At("Realm/monster").Get<Image>()->SetSprite("DrMonsterLv1/" + monster.id);
    SetText("Realm/name", monster.nickName);
    SetText("Realm/MapLv", realm->name + ("第" + numbers::Text(floor) + "层"));
    SetText("Realm/Text",
            std::string("通关后每次签到都可以扫荡，扫荡可获得：\n大量") + realm->pays + "、1%获得1-5星龙珠");
    SetText("Realm/Key", KeyOf(*realm));
    ShowFacts(At("Realm/Monster"), {{"生命", ConvertNum2(monster.maxHp2)},
                                    {"攻击", ConvertNum2(monster.attack2)},
                                    {"防御", ConvertNum2(monster.defence2)}});
    ShowFacts(At("Realm/Climb"), {{"最高层数", numbers::Text(BestFloor(Role(), *realm))},
                                  {"回合上限", numbers::Text(Rounds(Role()))},
                                  {"我的一击", ConvertNum2(DealtTo(monster, Role()))}});
}
