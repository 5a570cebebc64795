/*
 * Runs a chain of dream realm fights in one view. Each fight is decided, settled and saved in
 * FightOnce before ShowLog plays it back, so closing the view midway loses only the telling. A
 * refused fight, a loss, a finished realm or a role waiting for a sweep ends the chain.
 */
#include "challenges/PetFight.h"
#include "battle/Fighters.h"
#include "battle/MonsterQuery.h"
#include "engine/Numbers.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/BackgroundMusic.h"

using namespace dreams;

namespace {
constexpr double BetweenFloors = 1; // seconds

const Registered<PetFight> registered{"PetFight"};
}

void PetFight::Start() {
    OnClick("Attribute", [this] { ViewMonster(monster); });
}

void PetFight::FightIn(const Realm& realm) {
    // Ends a chain that still runs, or two of them would write to the same view and each start
    // fights.
    StopTasks();
    if (auto fight = FightOnce(realm)) {
        node.Show();
        BackgroundMusic::PlayMusicByName("Battle");
        Run(ShowLog(realm, std::move(*fight)));
    }
}

// Decides the next fight, and prepares the view for it. The fight is paid before its first line is told.
std::optional<FightLog> PetFight::FightOnce(const Realm& realm) {
    // Floor and side are read before InitFight settles the fight, so that the view shows the role
    // as it went in.
    Player& role = *Player::current;
    int floor = CurrentFloor(role, realm);
    Side before = RoleSide(role); // a win may bring a level
    auto fight = InitFight(role, realm);
    if (!fight)
        return std::nullopt;
    monster = GetMonster(floor, realm);
    Side enemy = EnemySide(monster);
    enemy.portrait = "DrMonsterLv1/" + monster.id;
    SetPlace(std::string("Land/dream/") + realm.key, realm.name + (" · 第" + numbers::Text(floor) + "层"));
    Begin(before, enemy);
    ShowExp(role.Exp(), role.maxExp);
    ShowProgress(1, 1);
    Game().UpdateTopUI(false, false);
    Game().SaveGame(false);
    return fight;
}

// The realm is held by reference across the waits, so it has to outlive the task. The first fight
// comes from FightIn, the later ones from the loop's step.
Task PetFight::ShowLog(const Realm& realm, FightLog first) {
    for (std::optional fight = std::move(first); fight; fight = FightOnce(realm)) {
        co_await PlayBack(*fight, 1);
        co_await Conclude({"----", "----", "<color=orange>通关一次即可扫荡</color>"});
        if (!fight->thiswin || IsComplete(*Player::current, realm))
            co_return;
        ShowRollTip("1秒钟后自动挑战下一层");
        co_await Seconds(BetweenFloors);
        // A sign-in may have set the role back to the foot.
        if (WaitsForSweep(*Player::current, realm))
            co_return;
    }
}

void PetFight::ViewMonster(const Monster& opponent) {
    const Player& role = *Player::current;
    MonsterQuery::instance->CompareWithoutChances({EnemySide(opponent).name, opponent.attack2, opponent.defence2,
                                                   opponent.maxHp2, DealtTo(opponent, role), TakenFrom(opponent, role)},
                                                  "在幻境无法使用任何技能\n目前的数字单位：亿、兆、京、垓、秭、穰、沟");
}
