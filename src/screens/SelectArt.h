#pragma once
#include "shell/Panel.h"
#include <functional>

// The window in which a role joins a sect, or changes it.
class SelectArt : public Panel {
public:
    void Start() override;
    void SectWanted() override { ChangeArt(); }
    // Opens the window. `takePrice` pays for the change and returns whether it could. Without it the choice is free, as
    // it is when a new level offers one.
    void ChangeArt(std::function<bool()> takePrice = {});

private:
    void ShowSect(int index);
    void Join();

    std::function<bool()> pay;
    int chosen = 0;
};
