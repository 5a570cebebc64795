#include "engine/Window.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Controls.h"
#include "engine/Http.h"
#include "engine/Input.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <csignal>
#include <utility>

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
    bool command = Input::Editing() && (event.keysym.mod & KMOD_CTRL);
    if (command && event.keysym.sym == SDLK_v)
        Input::Type(Application::Clipboard());
    else if (command && event.keysym.sym == SDLK_a)
        Input::MarkAll();
    else if (Input::Composed().empty())
        Input::PressKey(SDL_GetKeyName(event.keysym.sym));
}

void Take(const SDL_Event& event, Screen& screen) {
    switch (event.type) {
    case SDL_QUIT:
        Application::Leave();
        break;
    case SDL_WINDOWEVENT:
    case SDL_RENDER_TARGETS_RESET:
        screen.Forget();
        break;
    case SDL_MOUSEBUTTONDOWN:
        // How far off the press after this one may lie to count as its second half. A finger needs SDL's 32 points; with
        // a mouse they would take in the button beside.
        SDL_SetHint(SDL_HINT_MOUSE_DOUBLE_CLICK_RADIUS, event.button.which == SDL_TOUCH_MOUSEID ? "32" : "16");
        if (event.button.button == SDL_BUTTON_LEFT)
            Input::Press(OnCanvas(screen, event.button.x, event.button.y), event.button.clicks > 1);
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

// SDL takes SIGTERM for the player's wish to leave, before which the game is saved. A closed terminal sends SIGHUP,
// unless nohup has turned it off.
void LeaveWithTheTerminal() {
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN);
}

bool Seen(const Screen& screen) {
    return !(SDL_GetWindowFlags(screen.Window()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
}

// Says whether the player ended it.
bool Rest(double seconds) {
    int milliseconds = static_cast<int>(std::ceil(seconds * 1000));
    if (!Screen::Unattended())
        return SDL_WaitEventTimeout(nullptr, milliseconds);
    // There SDL would look for an event a thousand times a second.
    SDL_Delay(static_cast<unsigned>(milliseconds));
    return false;
}

}

void Window::Play() {
    Screen& screen = *Screen::Current();
    SDL_StopTextInput();
    LeaveWithTheTerminal();
    double last = Clock::OfMachine();
    auto advance = [&] {
        double before = std::exchange(last, Clock::OfMachine());
        Scene::Advance(last - before);
    };
    while (!Application::Quitting()) {
        SDL_Event event;
        while (SDL_PollEvent(&event))
            Take(event, screen);
        FollowEditing(screen);
        advance();
        bool moving = Seen(screen) && screen.Paint();
        Http::Advance(std::max(0.0, last + FrameLength - Clock::OfMachine()));
        if (double left = last + FrameLength - Clock::OfMachine(); left > 0)
            SDL_Delay(static_cast<unsigned>(left * 1000));
        // The clock catches up first, or what the player now begins would seem to have begun before the rest.
        if (double rest = last + Scene::MayRest() - Clock::OfMachine(); !moving && rest > 0 && Rest(rest))
            advance();
    }
}
