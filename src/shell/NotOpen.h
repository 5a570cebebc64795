#pragma once
#include "engine/Component.h"

// The page of a part of the game that isn't open yet. Its button leads back to where the player can play.
class NotOpen : public Component {
public:
    void Start() override;
};
