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
    // Moves the button to the middle of the screen.
    void ResetLocal();

private:
    void Tap();
    Point Middle() const; // the button's centre: the stored place, kept within the screen
    void Store(Point middle);

    int layer = -1;      // the button's index in the canvas; -1 until the role has entered
    bool lifted = false; // lies above the dialog in which the village head points at it
    bool locked = false;
};
