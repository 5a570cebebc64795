#pragma once
#include "engine/Component.h"
#include <functional>

// The window in which a role joins a sect, or changes it.
class SelectArt : public Component {
public:
    void Start() override;
    // Opens it. The first choice is free; who changes the sect later joins when `price` could be paid.
    void ChangeArt(std::function<bool()> price = {});

private:
    void ShowSect(int index);
    void Join();

    std::function<bool()> pay;
    int chosen = 0;
};
