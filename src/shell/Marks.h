#pragma once
#include "shell/Panel.h"

// What a scene file can say of an object without any code: component="ClosesWithTab".

// It covers a page, and goes when a tab of the bottom bar is chosen.
class ClosesWithTab : public Panel {
public:
    void TabChosen(const std::string&) override { node.Hide(); }
    void LockForMaintenance() override { node.Hide(); }
};

// Toasts rise above it while it can be seen.
class UnderToasts : public Panel {};

// It leads to the makers or the players' group, which not every platform allows.
class NeedsContact : public Component {
public:
    void Created() override;
};
