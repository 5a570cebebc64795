#pragma once
#include "shell/Panel.h"

// A panel that shows values of the role. It is filled when it appears, and again whenever they change while it is
// visible.
class LivePanel : public Panel {
public:
    void Shown() override { Fill(); }
    void RoleChanged(bool /*details*/) override {
        if (node.IsVisible())
            Fill();
    }

protected:
    virtual void Fill() = 0;
};
