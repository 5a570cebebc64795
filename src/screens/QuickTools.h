#pragma once
#include "engine/Component.h"

// The window of the floating button, with what a player may need anywhere.
class QuickTools : public Component {
public:
    void Start() override;
    void Shown() override;
};
