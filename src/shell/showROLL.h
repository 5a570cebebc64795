#pragma once
#include "engine/Component.h"

// Lets a toast rise and fade, and then hides it.
class showROLL : public Component {
public:
    void Shown() override;
    void Update() override;

private:
    double born = 0;
};
