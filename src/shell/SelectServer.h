#pragma once
#include "engine/Component.h"

// The first component of the login and the main scene: it gives the scene its controller and, once per run, the game
// its kept object "sdk" with the phone bridge and the server client.
class SelectServer : public Component {
public:
    void Created() override;
};
