#pragma once
#include "shell/Panel.h"

// The row below the details of a worn piece: all that can be done to it.
class UpgradeButtons : public Panel {
public:
    void Start() override;
    void RoleChanged(bool details) override;
};
