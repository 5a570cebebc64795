#pragma once
#include "shell/Panel.h"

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
