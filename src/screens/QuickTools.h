#pragma once
#include "engine/Component.h"

// The window of the floating button: what a player wants from anywhere.
class QuickTools : public Component {
public:
    void Start() override;
    void Shown() override;
};
