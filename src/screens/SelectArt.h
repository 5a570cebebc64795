#pragma once
#include "shell/Panel.h"
#include <functional>

// The window in which a role joins a sect, or changes it.
class SelectArt : public Panel {
public:
    void Start() override;
    void SectWanted() override { ChangeArt(); }
    // Opens it. The choice that a level offers is free; otherwise the role joins when `price` could be paid.
    void ChangeArt(std::function<bool()> price = {});

private:
    void ShowSect(int index);
    void Join();

    std::function<bool()> pay;
    int chosen = 0;
};
