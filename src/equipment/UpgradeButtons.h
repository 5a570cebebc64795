#pragma once
#include "shell/LivePanel.h"

// The row of buttons below the details of a worn piece, for all that can be done to it.
class UpgradeButtons : public LivePanel {
public:
    void Start() override;

private:
    void Fill() override;
};
