#pragma once
#include "engine/Component.h"

// Looks after the server's maintenance switch and its horn while the main scene is open.
class SuoNa : public Component {
public:
    void Update() override;

private:
    int timer = 0;
};
