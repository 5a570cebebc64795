#pragma once
#include "engine/Component.h"
#include "model/World.h"

// Comes down on the screen, rings out and is gone within a second. A finger goes through it.
class Seal : public Component {
public:
    static inline Seal* instance = nullptr;

    void Press(Feat feat);

    void Created() override { instance = this; }
    void Destroyed() override;
    void Update() override;

private:
    double pressed = 0; // real time
};
