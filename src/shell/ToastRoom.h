#pragma once
#include "engine/Geometry.h"

class Object;

// Where toasts of that height can stand on the screen as it is now, never on something to press. They take the log,
// which says the same; else the lowest place that hides nothing; else one that hides only texts. On a page that is all
// buttons the room may be lower than was asked for.
Rect RoomForToasts(Rect screen, float height, const Object* log);
