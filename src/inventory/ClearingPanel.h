#pragma once
#include "engine/Component.h"

// The controls of the workshop that clear the bag. What is chosen there also counts when a full bag clears itself.
class ClearingPanel : public Component {
public:
    void Start() override;
    void Shown() override;
};
