/*
 * Keeps the current world non-null, with a silent one as the default.
 */
#include "model/World.h"

namespace {
World silent;
}

World* World::current = &silent;

void World::Set(World* world) {
    current = world ? world : &silent;
}
