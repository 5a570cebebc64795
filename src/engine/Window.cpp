#include "engine/Window.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Http.h"
#include "engine/Input.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include <SDL.h>

namespace {

constexpr double FrameLength = 1.0 / 60;

// SDL counts a window's places in its own points, of which a fine screen has fewer than pixels.
Point OnCanvas(const Screen& screen, int x, int y) {
    int points = 0, pixels = 0;
    SDL_GetWindowSize(screen.Window(), &points, nullptr);
    SDL_GL_GetDrawableSize(screen.Window(), &pixels, nullptr);
    float density = points > 0 && pixels > 0 ? static_cast<float>(pixels) / static_cast<float>(points) : 1;
    return screen.GetCanvas().FromPixels({static_cast<float>(x) * density, static_cast<float>(y) * density});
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
    const Canvas& canvas = screen.GetCanvas();
    Rect place = field->node.Place();
    SDL_Rect pixels{static_cast<int>(place.x * canvas.scale + canvas.corner.x),
                    static_cast<int>(place.y * canvas.scale + canvas.corner.y),
                    static_cast<int>(place.width * canvas.scale), static_cast<int>(place.height * canvas.scale)};
    SDL_SetTextInputRect(&pixels);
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
        if (double left = now + FrameLength - Seconds(); left > 0)
            SDL_Delay(static_cast<unsigned>(left * 1000));
    }
}
