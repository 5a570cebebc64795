/*
 * Opens the fight window, fills it with both sides and starts the playback as a task of the view.
 * The fight is already decided, so nothing here changes the role or the record. Battle music
 * starts with the playback, and Hidden brings the normal music back.
 */
#include "online_events/AssaultWindow.h"
#include "battle/Fighters.h"
#include "model/Player.h"
#include "shell/BackgroundMusic.h"
#include "shell/Panel.h"

namespace {
const Registered<AssaultWindow> registered{"AssaultWindow"};
}

void AssaultWindow::PlayFight(std::string_view window, std::string_view land, const Foe& boss, FightLog fight,
                              const std::vector<std::string>& advice) {
    const Player& role = *Player::current;
    AssaultWindow& view = *OnCanvas(window).Get<AssaultWindow>();
    // A playback still running from an earlier fight would otherwise write into the new one.
    view.StopTasks();
    view.node.Show();
    view.SetPlace(land);
    view.node.At("BG/Text").SetText(boss.introduce);
    view.Begin(RoleSide(role), {boss.Title(), boss.maxLife, PortraitOf(boss.name)});
    // Begin takes the full life; the bar must then drop to what the boss had left before this
    // attack.
    view.ShowLife(Fighter::Enemy, boss.life);
    view.ShowExp(role.Exp(), role.maxExp);
    view.ShowProgress(1, 1);
    BackgroundMusic::PlayMusicByName("Battle");
    fight.log.emplace_back("----");
    fight.log.insert(fight.log.end(), advice.begin(), advice.end());
    view.Run(view.PlayBack(std::move(fight)));
}

void AssaultWindow::Hidden() {
    BackgroundMusic::PlayMusicByName("Normal");
}
