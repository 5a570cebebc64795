#pragma once
#include "engine/painting/Painter.h"
#include <memory>
#include <string>

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Window;

// What the game is drawn on: a window, or a picture in memory for driven games and tests. There is one at a time, and
// the game runs without one, too.
class Screen {
public:
    // Opens a window as large as the canvas, or as the desktop has room for. Throws where no window can be opened.
    static std::unique_ptr<Screen> OpenWindow(const std::string& title);
    static std::unique_ptr<Screen> OpenWindow(const std::string& title, int width, int height);
    static std::unique_ptr<Screen> InMemory(int width, int height);
    ~Screen();
    Screen(const Screen&) = delete;
    Screen& operator=(const Screen&) = delete;

    // Whether there is no display, so that SDL has opened a window that nobody sees.
    static bool HasNoDisplay();
    static Screen* Current() { return current; }
    // Gives every object its place, for whoever asks before the next picture.
    static void Arrange();

    // Draws what has changed. Returns false when everything was at rest.
    bool Paint();
    void Forget() { painter->Forget(); }
    // Writes the current picture to a PNG file.
    bool Save(const std::string& file);
    const Canvas& GetCanvas() const { return painter->GetCanvas(); }
    SDL_Window* Window() const { return window; }

private:
    Screen() = default;

    static inline Screen* current = nullptr;
    SDL_Window* window = nullptr;
    SDL_Surface* picture = nullptr;
    SDL_Renderer* renderer = nullptr;
    std::unique_ptr<Painter> painter;
};
