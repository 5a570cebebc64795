#pragma once
#include "engine/Component.h"
#include "shell/NoticeText.h"

// The makers' notice to the players. It opens at the start unless the player keeps it closed.
class NoticePanel : public Component {
public:
    void Fill(const NoticeText& notice);

private:
    void ShowAbout();
};

// The letter in the battle log: the gifts that the notice brings.
class Envelope : public Component {
public:
    void Fill(const NoticeText& notice);

private:
    void Ask(Object& button, const NoticeText::Gift& gift);
};
