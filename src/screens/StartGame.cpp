/*
 * Takes a new role from the proposed name to its entry into the game. NewRole resets the skills
 * and opens the form with a name and a man chosen, and Register writes the player's choices into
 * Player::current. Until then the sex is held in `man` and the name only in the input field.
 */
#include "screens/StartGame.h"
#include "engine/Controls.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "model/Portraits.h"
#include "model/World.h"
#include "screens/Increment.h"
#include "shell/Names.h"
#include "shell/Pages.h"
#include "shell/UIManager.h"

namespace {
const Registered<StartGame> registered{"StartGame"};
}

void StartGame::Start() {
    OnClick("SureNickname/RandomSelectName",
            [this] { At("SureNickname/InputFieldName").Get<InputField>()->Set(Increment().GetName()); });
    OnClick("SureNickname/SEX/Boy", [this] { ChooseSex(true); });
    OnClick("SureNickname/SEX/Girl", [this] { ChooseSex(false); });
    OnClick("Enter", [this] { Register(); });
}

void StartGame::NewRole() {
    Increment().ResetSkill(*Player::current);
    node.Show();
    At("SureNickname/InputFieldName").Get<InputField>()->Set(Increment().GetName());
    ChooseSex(true);
    Run(WaitRegister());
}

// Blocks the confirm button for a moment: a press meant for the screen before mustn't confirm the proposed name.
Task StartGame::WaitRegister() {
    At("Enter").SetInteractable(false);
    co_await Seconds(1.5);
    At("Enter").SetInteractable(true);
}

void StartGame::ChooseSex(bool newMan) {
    man = newMan;
    HighlightTab(At("SureNickname/SEX"), man ? "Boy" : "Girl");
    At("Portrait").GetBelow<Image>()->SetSprite(PortraitPath(man ? FirstMan : FirstWoman));
}

void StartGame::Register() {
    std::string name(Trim(At("SureNickname/InputFieldName").Get<InputField>()->Get()));
    // The name is checked and stored without its outer blanks. A refusal returns before the role
    // is touched, and the form stays open for another try.
    if (Game().Refuses(NameRefusal(name)))
        return;
    Player& role = *Player::current;
    role.sex = man;
    role.nickName = name;
    // Sex and name are already in the role here, so ChangeIcon and EnterNewRole find them set.
    Increment().ChangeIcon(role, nullptr);
    node.Hide();
    UIManager::instance->EnterNewRole();
}
