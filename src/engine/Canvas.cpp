#include "engine/Canvas.h"
#include <algorithm>
#include <cmath>

Canvas Canvas::Fit(int pixelsWide, int pixelsHigh) {
    auto wide = static_cast<float>(std::max(pixelsWide, 1)), high = static_cast<float>(std::max(pixelsHigh, 1));
    Canvas canvas;
    float leastHeight = Height * std::min(leastWidth / Width, 1.f);
    canvas.scale = std::min(wide / leastWidth, high / leastHeight);
    canvas.size = {std::min(wide / canvas.scale, std::max(Widest, leastWidth)), high / canvas.scale};
    canvas.corner = {std::floor((wide - canvas.size.width * canvas.scale) / 2), 0};
    return canvas;
}
