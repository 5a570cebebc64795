#pragma once
#include "engine/Component.h"

// Lets a toast rise and fade, and puts it back among the hidden ones when it is through.
class showROLL : public Component {
public:
    void Shown() override;
    void Update() override;
    void Hidden() override;

private:
    double born = 0;
};
