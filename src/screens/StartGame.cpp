#include "screens/StartGame.h"
#include "engine/Controls.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "model/Portraits.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "screens/Increment.h"
#include "shell/Pages.h"
#include "shell/UIManager.h"
#include <algorithm>

namespace {
constexpr int LongestName = 7;
constexpr std::string_view ForbiddenSigns = "<>#^+-&_";
const Registered<StartGame> registered{"StartGame"};

// Characters outside the first plane count twice, as they do in the records of other clients.
std::ptrdiff_t Length(std::string_view name) {
    return CountCharacters(name) + std::count_if(name.begin(), name.end(), [](char c) { return (c & 0xF8) == 0xF0; });
}
}

NameFault FaultOf(std::string_view name, std::string_view bannedWords) {
    if (name.empty() || Length(name) > LongestName)
        return NameFault::Length;
    if (name.find_first_of(ForbiddenSigns) != name.npos)
        return NameFault::Sign;
    for (std::string_view word : Split(bannedWords, "+"))
        if (!word.empty() && name.find(word) != name.npos)
            return NameFault::Word;
    return NameFault::None;
}

std::string NameRefusal(std::string_view name) {
    switch (FaultOf(name, EncryptionCode::Decrypt(Resources::Text("Config/Names2")))) {
    case NameFault::Length:
        return "昵称长度最少一个字符最多七个";
    case NameFault::Sign:
        return "昵称不能包含这些符号\n< > # ^ + - & _";
    case NameFault::Word:
        return "包含敏感词汇，请重新输入";
    case NameFault::None:
        break;
    }
    return "";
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

// A press meant for the screen before mustn't take the first name that comes.
Task StartGame::WaitRegister() {
    At("Enter").SetInteractable(false);
    co_await Seconds(1.5);
    At("Enter").SetInteractable(true);
}

void StartGame::ChooseSex(bool newMan) {
    man = newMan;
    ChooseTab(At("SureNickname/SEX"), man ? "Boy" : "Girl");
    At("Portrait").GetBelow<Image>()->SetSprite(PortraitPath(man ? 100 : 200));
}

void StartGame::Register() {
    std::string name(Trim(At("SureNickname/InputFieldName").Get<InputField>()->Get()));
    if (std::string refusal = NameRefusal(name); !refusal.empty())
        return Game().ShowTip(refusal);
    Player& role = *Player::current;
    role.sex = man;
    role.nickName = name;
    Increment().ChangeIcon(role, nullptr);
    node.Hide();
    UIManager::instance->EnterNewRole();
}
