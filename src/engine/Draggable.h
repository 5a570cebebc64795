#pragma once
#include "engine/Component.h"
#include "engine/Listeners.h"

// Beside a control: a finger can move it. Once it is moved, it doesn't scroll its page and isn't pressed at the end.
class Draggable : public Component {
public:
    Listeners<Point> onDrag; // with each step, in units
    Listeners<> onDrop;
};
