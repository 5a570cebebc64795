#include "engine/Layouter.h"
#include "engine/Painter.h"

// Until scenes are drawn: gives objects their places. Goes when the painter is there.
#define WEAK __attribute__((weak))

struct Painter::Tools {
    Canvas canvas;
};

WEAK Painter::Painter(SDL_Renderer*) : tools(std::make_unique<Tools>()) {}

WEAK Painter::~Painter() = default;

WEAK bool Painter::Paint(const std::vector<Object*>& roots) {
    Arrange(roots);
    return true;
}

WEAK void Painter::Arrange(const std::vector<Object*>& roots) {
    for (Object* root : roots)
        Layouter::Arrange(*root, tools->canvas.size);
}

WEAK const Canvas& Painter::GetCanvas() const {
    return tools->canvas;
}
