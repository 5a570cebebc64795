#pragma once
#include "engine/Component.h"
#include "model/World.h"

// A seal that comes down on the screen for a success, a failure or a reward, and is gone within a second. Presses go
// through it.
class Seal : public Component {
public:
    static inline Seal* instance = nullptr;

    void Press(SealKind kind);

    void Created() override { instance = this; }
    void Destroyed() override;
    void Update() override;

private:
    double pressed = 0; // the real time at which it came down
};
