#pragma once
#include "engine/Component.h"
#include "engine/Listeners.h"

// Lets a finger drag the control on the same object. Such a drag neither scrolls the page nor presses the control at
// its end.
class Draggable : public Component {
public:
    Listeners<Point> onDrag; // gets the distance of each step, in units
    Listeners<> onDrop;
};
