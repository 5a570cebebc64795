#pragma once
#include "engine/Geometry.h"
#include "engine/painting/Pixels.h"
#include <string_view>

// What the large brush leaves, on a transparent background.
namespace ink {

// Paints a single character, `size` pixels large. With `dissolved` from 0 to 1, it dissolves like ink in water.
Pixels Figure(char32_t letter, int size, Color color, float dissolved, int width, int height);

// A mark of the brush, one for each of the sprites "Ink/slash", "Ink/claw", "Ink/cross", "Ink/wind" and "Ink/shadow".
struct Mark;
const Mark* FindMark(std::string_view sprite);
bool IsDrawnLeftwards(const Mark& mark);
Pixels Paint(const Mark& mark, int width, int height);

}
