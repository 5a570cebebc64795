#pragma once
#include "shell/Panel.h"
#include <string>
#include <string_view>

// The creation of a role: a name, and whether it is a man or a woman.
class StartGame : public Panel {
public:
    void Start() override;
    void NewRole() override;

private:
    Task WaitRegister();
    void ChooseSex(bool man);
    void Register();

    bool man = true;
};

enum class NameFault { None, Length, Sign, Word };

// What is wrong with a role's name. Names travel in shared records and in rich text, so some signs can't be in them.
// The banned words are joined by '+'.
NameFault FaultOf(std::string_view name, std::string_view bannedWords);
// Why a role can't be called that, in words for the player; "" when it can.
std::string NameRefusal(std::string_view name);
