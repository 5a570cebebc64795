#pragma once
#include "engine/Clock.h"
#include "engine/Component.h"

// Watches the server's maintenance switch and its horn while the main scene is open.
class SuoNa : public Component {
public:
    void Update() override;

private:
    double timer = Clock::Real(); // when it last looked
};
