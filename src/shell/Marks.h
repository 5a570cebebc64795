#pragma once
#include "shell/Panel.h"

// What a scene file can say of an object without any code: component="ClosesWithTab".

// It covers a page, and goes when a tab of the bottom bar is chosen.
class ClosesWithTab : public Panel {
public:
    void TabChosen(const std::string&) override { node.Hide(); }
    void LockForMaintenance() override { node.Hide(); }
};

// It shows something of one page, and goes when another page of a bar is chosen.
class ClosesWithPage : public Panel {};

// A window that asks for something to be typed: Escape takes the question back, and doesn't ask to quit.
class ClosesWithEscape : public Panel {};

// A window that isn't seen while another lies on it: two of about one size would look like a heap.
class GivesWay : public Component {
public:
    void Update() override;
};

// Toasts keep off it, as they do off everything that can be pressed.
class UnderToasts : public Component {};

// The scroll view that keeps the scene's toasts, in its text "Content". A scene without one has no toasts.
class ToastLog : public Component {};
