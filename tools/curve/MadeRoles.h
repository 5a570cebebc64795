#pragma once
#include "tools/curve/Life.h"

// Roles that are made, not played.

// Gives a new role the values that the monsters of a level are measured by. They last until they are next worked out.
void MakeOrdinary(Life& life, int level);

// Lifts a role that has left the mortal world to the door of its next breakthrough, with the hearts and the god pieces
// that the door demands, and no more.
void LiftToNextDoor(Life& life);
