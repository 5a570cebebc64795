#pragma once
#include "engine/Component.h"

// Offers the players' group to somebody who can't get past the login.
class ErrorAddGroup : public Component {
public:
    void Start() override;

private:
    Task Offer();
};
