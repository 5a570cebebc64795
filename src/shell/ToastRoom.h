#pragma once
#include "engine/Geometry.h"

class Object;

// Where toasts of that height can go on the screen as it is now, never on something to press. They go over the log,
// which says the same anyway; else to the lowest place where they hide nothing; else to one where they hide only texts.
// On a page full of buttons the room may be less high than asked for.
Rect RoomForToasts(Rect screen, float height, const Object* log);
