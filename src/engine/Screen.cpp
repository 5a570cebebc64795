#include "engine/Screen.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Scene.h"
#include <SDL.h>
#include <SDL_image.h>
#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <stdexcept>

namespace {

constexpr int Depth = 32;

// Whether the machine only imitates a graphics card, which takes many times as long as drawing into memory.
bool ImitatesGraphicsCard(SDL_Renderer* renderer) {
    constexpr unsigned nameOfTheCard = 0x1F01; // GL_RENDERER
    SDL_RendererInfo info;
    if (SDL_GetRendererInfo(renderer, &info) != 0 || !std::string_view(info.name).starts_with("opengl"))
        return false;
    auto ask = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
    const char* card = ask ? ask(nameOfTheCard) : nullptr;
    return card && (std::strstr(card, "llvmpipe") || std::strstr(card, "softpipe"));
}

}

std::unique_ptr<Screen> Screen::OpenWindow(const std::string& title) {
    constexpr float TitleBar = 40; // its height isn't known before there is a window
    float part = 1;
    SDL_Rect room;
    if (SDL_Init(SDL_INIT_VIDEO) == 0 && SDL_GetDisplayUsableBounds(0, &room) == 0)
        part = std::min({part, static_cast<float>(room.w) / Canvas::Width,
                         (static_cast<float>(room.h) - TitleBar) / Canvas::Height});
    auto screen = OpenWindow(title, numbers::ToInt(Canvas::Width * part), numbers::ToInt(Canvas::Height * part));
    // If it were centred, its last rows would lie below the screen's edge or under a panel.
    int above = 0;
    if (part < 1 && SDL_GetWindowBordersSize(screen->window, &above, nullptr, nullptr, nullptr) == 0)
        SDL_SetWindowPosition(screen->window, SDL_WINDOWPOS_CENTERED, room.y + above);
    return screen;
}

std::unique_ptr<Screen> Screen::OpenWindow(const std::string& title, int width, int height) {
    // The press that brings the game to the front counts like any other.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    // With SDL's half second, a quick answer to a dialog would count as part of a double click.
    SDL_SetHint(SDL_HINT_MOUSE_DOUBLE_CLICK_TIME, "300");
    // So that the cross can be told from the end of the session, which waits for no answer.
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");
    // Otherwise KDE's desktop on X11 would lose its effects for as long as the game runs.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    if (SDL_Init(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(SDL_GetError());
    if (HasNoDisplay() && !std::getenv("SDL_VIDEODRIVER"))
        throw std::runtime_error("there is no display");
    std::unique_ptr<Screen> screen(new Screen);
    auto open = [&](Uint32 drawing) {
        screen->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                          SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        screen->renderer = screen->window ? SDL_CreateRenderer(screen->window, -1, drawing) : nullptr;
    };
    open(0);
    // Not every desktop takes a picture from memory; X11 does.
    bool takesMemory = HasNoDisplay() || std::string_view(SDL_GetCurrentVideoDriver()) == "x11";
    if (screen->renderer && takesMemory && ImitatesGraphicsCard(screen->renderer)) {
        SDL_DestroyRenderer(screen->renderer);
        SDL_DestroyWindow(screen->window);
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        open(SDL_RENDERER_SOFTWARE);
    }
    if (!screen->renderer)
        throw std::runtime_error(SDL_GetError());
    if (SDL_Surface* icon = IMG_Load(Resources::File("UI/Icon").c_str())) {
        SDL_SetWindowIcon(screen->window, icon);
        SDL_FreeSurface(icon);
    }
    screen->painter = std::make_unique<Painter>(screen->renderer);
    current = screen.get();
    return screen;
}

std::unique_ptr<Screen> Screen::InMemory(int width, int height) {
    std::unique_ptr<Screen> screen(new Screen);
    screen->picture = SDL_CreateRGBSurfaceWithFormat(0, width, height, Depth, SDL_PIXELFORMAT_ARGB8888);
    if (screen->picture)
        screen->renderer = SDL_CreateSoftwareRenderer(screen->picture);
    if (!screen->renderer)
        throw std::runtime_error(SDL_GetError());
    screen->painter = std::make_unique<Painter>(screen->renderer);
    current = screen.get();
    return screen;
}

bool Screen::HasNoDisplay() {
    std::string_view driver = SDL_GetCurrentVideoDriver();
    return driver == "offscreen" || driver == "dummy";
}

Screen::~Screen() {
    current = nullptr;
    painter.reset();
    if (renderer)
        SDL_DestroyRenderer(renderer);
    if (picture)
        SDL_FreeSurface(picture);
    if (window)
        SDL_DestroyWindow(window);
}

void Screen::Arrange() {
    if (current)
        current->painter->Arrange(Scene::Top());
}

bool Screen::Paint() {
    bool moved = painter->MayDiffer();
    if (painter->Paint(Scene::Top()))
        SDL_RenderPresent(renderer);
    return moved;
}

bool Screen::Save(const std::string& file) {
    // A window's last picture is gone once it has been shown.
    painter->PaintAtRest(Scene::Top());
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    SDL_Surface* copy = SDL_CreateRGBSurfaceWithFormat(0, width, height, Depth, SDL_PIXELFORMAT_RGB888);
    bool saved = copy &&
                 SDL_RenderReadPixels(renderer, nullptr, copy->format->format, copy->pixels, copy->pitch) == 0 &&
                 IMG_SavePNG(copy, file.c_str()) == 0;
    if (!saved)
        Log::Error("the picture " + file + " can't be saved: " + SDL_GetError());
    SDL_FreeSurface(copy);
    SDL_RenderPresent(renderer);
    return saved;
}
