#pragma once
#include "engine/Canvas.h"
#include <memory>
#include <vector>

class Object;
struct SDL_Renderer;

// Lays out and draws the scene. A window gives it a renderer on the graphics card, pictures and tests a software one.
class Painter {
public:
    explicit Painter(SDL_Renderer* renderer);
    ~Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;

    // Something that is seen changed. Controls, objects and the layout report it themselves.
    static void Changed() { changed = true; }

    // Draws the objects and all below them, the last ones on top. False when the picture would be the same as before;
    // then nothing was drawn, and there is nothing to present.
    bool Paint(const std::vector<Object*>& roots);
    // Gives every object its place without drawing, for a touch that comes before the next picture.
    void Arrange(const std::vector<Object*>& roots);
    const Canvas& GetCanvas() const;

private:
    static inline bool changed = true;
    struct Tools;
    std::unique_ptr<Tools> tools;
};
