#pragma once
#include "shell/LivePanel.h"

// The city's cornucopia: what the role has beside what a fragment takes, and the one button.
class CornucopiaPanel : public LivePanel {
public:
    void Start() override;

private:
    void Fill() override;
};
