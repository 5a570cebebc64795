#pragma once
#include "shell/Panel.h"

// A panel that shows the role as it is: filled whenever it is shown, and again when the role changes under the player's
// eyes. What it sells needs no way back to it; `Game().UpdateTopUI(true, …)` is enough.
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
