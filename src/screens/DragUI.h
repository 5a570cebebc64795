#pragma once
#include "shell/Panel.h"

// The "@" that floats above the pages. It stays where the player drags it; a tap opens the quick tools.
class DragUI : public Panel {
public:
    void Enter() override;
    void Update() override;
    void LockForMaintenance() override { node.Hide(); }
    // Back to the middle of the screen.
    void ResetLocal();

private:
    void Tap();
    Point Middle() const; // the stored place, as far as the screen reaches
    void Store(Point middle);

    int layer = -1; // among the canvas's children; none until the role has entered
};
