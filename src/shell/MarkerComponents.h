#pragma once
#include "shell/Panel.h"

// Components that scene files can use without any code of their own: component="ClosesWithTab".

// A panel that covers a page, and is hidden when a tab of the bottom bar is chosen.
class ClosesWithTab : public Panel {
public:
    void TabChosen(const std::string&) override { node.Hide(); }
    void LockForMaintenance() override { node.Hide(); }
};

// A panel that belongs to one page, and is hidden when any page is chosen from a bar outside the panel.
class ClosesWithPage : public Panel {};

// A window that asks for something to be typed. Escape closes it, instead of asking whether to quit.
class ClosesWithEscape : public Panel {};

// A window that hides while another lies on it: two of nearly the same size would look like a mess.
class GivesWay : public Component {
public:
    void Update() override;
};

// A place that toasts leave free, as they do everything that can be pressed.
class UnderToasts : public Component {};

// The scroll view that keeps the scene's toasts, in its text "Content". A scene without one has no toasts.
class ToastLog : public Component {};
