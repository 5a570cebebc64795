// What the build precompiles for the engine.
#include "standard.h"

#include <SDL.h>
