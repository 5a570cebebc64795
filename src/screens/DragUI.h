#pragma once
#include "shell/Panel.h"

// The "@" that floats above the pages. It stays where the player drags it; a tap opens the quick tools.
class DragUI : public Panel {
public:
    void Enter() override;
    void Update() override;
    void Covered(bool covered) override { node.Show(!covered && !locked); }
    void ToolsPointedAt() override;
    void LockForMaintenance() override;
    // Back to the middle of the screen.
    void ResetLocal();

private:
    void Tap();
    Point Middle() const; // the stored place, as far as the screen reaches
    void Store(Point middle);

    int layer = -1;      // among the canvas's children; none until the role has entered
    bool lifted = false; // above the speech of the village head, who points at it
    bool locked = false;
};
