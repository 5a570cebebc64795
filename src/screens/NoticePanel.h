#pragma once
#include "shell/NoticeText.h"
#include "shell/Panel.h"

// The makers' notice to the players. It opens at the start unless the player keeps it closed.
class NoticePanel : public Panel {
public:
    void Created() override;
    void NoticeRead(const NoticeText& notice) override;

private:
    void ShowAbout();
};

// The window with the gifts that the notice brings. A button in the battle log opens it.
class Envelope : public Panel {
public:
    void NoticeRead(const NoticeText& notice) override;

private:
    void Ask(Object& button, const NoticeText::Gift& gift);
};

// Hides what the notice doesn't allow the player to see. It sits on the main scene's canvas.
class NoticeSwitches : public Panel {
public:
    void NoticeRead(const NoticeText& notice) override;

private:
    void ApplyIosSwitches(std::string_view field);
};
