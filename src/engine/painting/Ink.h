#pragma once
#include "engine/Geometry.h"
#include "engine/painting/Pixels.h"
#include <string_view>

// What the large brush leaves, on a clear ground.
namespace ink {

// A character that stands by itself, `size` pixels large. From 0 to 1 it dissolves like ink in water.
Pixels Figure(char32_t letter, int size, Color color, float dissolved, int width, int height);

// The sprites "Ink/slash", "Ink/claw", "Ink/cross", "Ink/wind" and "Ink/shadow".
struct Mark;
const Mark* FindMark(std::string_view sprite);
bool DrawnLeftwards(const Mark& mark);
Pixels Paint(const Mark& mark, int width, int height);

}
