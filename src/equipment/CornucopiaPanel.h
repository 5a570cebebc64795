#pragma once
#include "shell/Panel.h"

// The city's cornucopia: what the role has beside what a fragment takes, and the one button.
class CornucopiaPanel : public Panel {
public:
    void Start() override;
    void Shown() override;
    void RoleChanged(bool details) override;
};
