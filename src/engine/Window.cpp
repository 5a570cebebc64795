#include "engine/Window.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Http.h"
#include "engine/Input.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>

namespace {

constexpr double FrameLength = 1.0 / 60;

// SDL counts a window's places in its own points, of which a fine screen has fewer than pixels.
float PixelsOfAPoint(const Screen& screen) {
    int points = 0, pixels = 0;
    SDL_GetWindowSize(screen.Window(), &points, nullptr);
    SDL_GL_GetDrawableSize(screen.Window(), &pixels, nullptr);
    return points > 0 && pixels > 0 ? static_cast<float>(pixels) / static_cast<float>(points) : 1;
}

Point OnCanvas(const Screen& screen, int x, int y) {
    float density = PixelsOfAPoint(screen);
    return screen.GetCanvas().FromPixels({static_cast<float>(x) * density, static_cast<float>(y) * density});
}

SDL_Rect OnWindow(const Screen& screen, Rect place) {
    const Canvas& canvas = screen.GetCanvas();
    float density = PixelsOfAPoint(screen);
    auto points = [&](float units, float corner) {
        return static_cast<int>(std::lround((units * canvas.scale + corner) / density));
    };
    return {points(place.x, canvas.corner.x), points(place.y, canvas.corner.y), points(place.width, 0),
            points(place.height, 0)};
}

void PressKey(const SDL_KeyboardEvent& event) {
    if (Input::Editing() && event.keysym.sym == SDLK_v && (event.keysym.mod & KMOD_CTRL))
        Input::Type(Application::Clipboard());
    else if (Input::Composed().empty())
        Input::PressKey(SDL_GetKeyName(event.keysym.sym));
}

void Take(const SDL_Event& event, const Screen& screen) {
    switch (event.type) {
    case SDL_QUIT:
        Application::Quit();
        break;
    case SDL_WINDOWEVENT:
        Painter::Changed();
        break;
    case SDL_MOUSEBUTTONDOWN:
        if (event.button.button == SDL_BUTTON_LEFT)
            Input::Press(OnCanvas(screen, event.button.x, event.button.y));
        break;
    case SDL_MOUSEMOTION:
        Input::Move(OnCanvas(screen, event.motion.x, event.motion.y));
        break;
    case SDL_MOUSEBUTTONUP:
        if (event.button.button == SDL_BUTTON_LEFT)
            Input::Release();
        break;
    case SDL_MOUSEWHEEL: {
        int x = 0, y = 0;
        SDL_GetMouseState(&x, &y);
        Input::Wheel(OnCanvas(screen, x, y), event.wheel.preciseY);
        break;
    }
    case SDL_KEYDOWN:
        PressKey(event.key);
        break;
    case SDL_TEXTINPUT:
        Input::Type(event.text.text);
        break;
    case SDL_TEXTEDITING:
        Input::Compose(event.edit.text);
        break;
    default:
        break;
    }
}

// The input method runs, and shows its choices beside the field, only while there is one to type into.
void FollowEditing(const Screen& screen) {
    static InputField* before = nullptr;
    InputField* field = Input::Editing();
    if (field == before)
        return;
    before = field;
    if (!field) {
        SDL_StopTextInput();
        return;
    }
    SDL_Rect beside = OnWindow(screen, field->node.Place());
    SDL_SetTextInputRect(&beside);
    SDL_StartTextInput();
}

double Seconds() {
    return static_cast<double>(SDL_GetPerformanceCounter()) / static_cast<double>(SDL_GetPerformanceFrequency());
}

}

void Window::Play() {
    Screen& screen = *Screen::Current();
    SDL_StopTextInput();
    double last = Seconds();
    while (!Application::Quitting()) {
        SDL_Event event;
        while (SDL_PollEvent(&event))
            Take(event, screen);
        FollowEditing(screen);
        double now = Seconds();
        Scene::Advance(now - last);
        last = now;
        screen.Paint();
        Http::Advance(std::max(0.0, now + FrameLength - Seconds()));
        if (double left = now + FrameLength - Seconds(); left > 0)
            SDL_Delay(static_cast<unsigned>(left * 1000));
    }
}
