/*
 * Turns a window size in pixels into a canvas: the tighter axis sets the scale, and width beyond
 * the cap is left as a margin.
 */
#include "engine/Canvas.h"
#include <algorithm>
#include <cmath>

Canvas Canvas::Fit(int pixelsWide, int pixelsHigh) {
    // At least one pixel each way, so that an empty window can't give a scale of zero, by which
    // the size is divided.
    auto wide = static_cast<float>(std::max(pixelsWide, 1)), high = static_cast<float>(std::max(pixelsHigh, 1));
    Canvas canvas;
    float enlarged = leastWidth / Width;
    canvas.scale = std::min(wide / Width, high / Height) / enlarged;
    canvas.size = {std::min(wide / canvas.scale, GreatestWidth * enlarged), high / canvas.scale};
    canvas.corner = {std::floor((wide - canvas.size.width * canvas.scale) / 2), 0};
    return canvas;
}
