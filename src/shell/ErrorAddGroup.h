#pragma once
#include "engine/Component.h"

// A way to the other players for who doesn't get past the login.
class ErrorAddGroup : public Component {
public:
    void Start() override;

private:
    Task Offer();
};
