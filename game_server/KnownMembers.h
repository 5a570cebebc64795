#pragma once
#include "game_server/Shape.h"
#include <optional>

// Throws a std::runtime_error when an operator's members of a record have one that no game would read. Known is what
// the record is shipped with, and what games may make of it.
void RequireKnown(const Json& written, const Json& shipped, const std::optional<Shape>& shape);
