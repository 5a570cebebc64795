#pragma once
#include "game_server/Shape.h"
#include <optional>

// Throws a std::runtime_error when an operator writes a member that no game would read, or one of the wrong type. The
// known members are those that the record is shipped with, and those that games may write.
void RequireKnown(const Json& written, const Json& shipped, const std::optional<Shape>& shape);
