#pragma once
#include "shell/Panel.h"

// A panel that shows things of the role: it is filled when it appears, and again whenever they change before the
// player's eyes.
class LivePanel : public Panel {
public:
    void Shown() override { Fill(); }
    void RoleChanged(bool /*details*/) override {
        if (node.Visible())
            Fill();
    }

protected:
    virtual void Fill() = 0;
};
