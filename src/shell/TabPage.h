#pragma once
#include "engine/Component.h"

// A page of the bottom bar. The main scene's controller knows its pages by this alone.
class TabPage : public Component {
public:
    // Once, when a role has entered the game.
    virtual void Enter() {}
    // Each time the player chooses its tab, also when it is open already.
    virtual void Open() {}
};
