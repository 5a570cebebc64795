#pragma once
#include "shell/LivePanel.h"

// The city's cornucopia: what the role has compared with what a fragment costs, and the one button.
class CornucopiaPanel : public LivePanel {
public:
    void Start() override;

private:
    void Fill() override;
};
