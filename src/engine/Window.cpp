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

// SDL measures in points; on a high-density screen, one point is several pixels.
float PixelsPerPoint(const Screen& screen) {
    int points = 0, pixels = 0;
    SDL_GetWindowSize(screen.Window(), &points, nullptr);
    SDL_GL_GetDrawableSize(screen.Window(), &pixels, nullptr);
    return points > 0 && pixels > 0 ? static_cast<float>(pixels) / static_cast<float>(points) : 1;
}

Point OnCanvas(const Screen& screen, int x, int y) {
    float density = PixelsPerPoint(screen);
    return screen.GetCanvas().FromPixels({static_cast<float>(x) * density, static_cast<float>(y) * density});
}

SDL_Rect OnWindow(const Screen& screen, Rect place) {
    const Canvas& canvas = screen.GetCanvas();
    float density = PixelsPerPoint(screen);
    auto points = [&](float units, float corner) {
        return static_cast<int>(std::lround((units * canvas.scale + corner) / density));
    };
    return {points(place.x, canvas.corner.x), points(place.y, canvas.corner.y), points(place.width, 0),
            points(place.height, 0)};
}

bool IsVisible(const Screen& screen) {
    return !(SDL_GetWindowFlags(screen.Window()) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
}

void PressKey(const SDL_KeyboardEvent& event) {
    bool command = Input::EditedField() && (event.keysym.mod & KMOD_CTRL);
    if (command && event.keysym.sym == SDLK_v)
        Input::Type(Application::Clipboard());
    else if (command && event.keysym.sym == SDLK_a)
        Input::SelectAll();
    else if (command && (event.keysym.sym == SDLK_c || event.keysym.sym == SDLK_x) && Input::IsAllSelected() &&
             !Input::EditedField()->masked) {
        Application::SetClipboard(Input::EditedField()->Get());
        if (event.keysym.sym == SDLK_x)
            Input::PressKey("Delete");
    } else if (Input::ComposedText().empty())
        Input::PressKey(SDL_GetKeyName(event.keysym.sym));
}

void Close(const Screen& screen) {
    if (!Application::mayClose || Application::mayClose())
        return Application::SaveAndQuit();
    // The game asks first. If it's out of sight, the taskbar marks it until the player looks. SDL_RestoreWindow would
    // freeze it while its window is on another desktop.
    if (!(SDL_GetWindowFlags(screen.Window()) & SDL_WINDOW_INPUT_FOCUS))
        SDL_FlashWindow(screen.Window(), SDL_FLASH_UNTIL_FOCUSED);
}

void HandleEvent(const SDL_Event& event, Screen& screen) {
    switch (event.type) {
    case SDL_QUIT:
        Application::SaveAndQuit();
        break;
    case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_CLOSE)
            Close(screen);
        [[fallthrough]];
    case SDL_RENDER_TARGETS_RESET:
        screen.Forget();
        break;
    case SDL_MOUSEBUTTONDOWN:
        // How far away the next press may be to count as a double click. Fingers need SDL's 32 points; with a mouse
        // that would include the neighbouring button.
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

// The input method runs only while there is a field to type into, and shows its choices beside that.
void FollowEditing(const Screen& screen) {
    static InputField* before = nullptr;
    InputField* field = Input::EditedField();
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

// SDL turns SIGTERM into a request to quit, on which the game is saved. A closed terminal sends SIGHUP instead, which
// stays ignored under nohup.
void LeaveWithTheTerminal() {
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN);
}

// Waits for that long. Returns whether an event ended the wait early.
bool WaitForEvent(double seconds) {
    int milliseconds = static_cast<int>(std::ceil(seconds * 1000));
    if (!Screen::HasNoDisplay())
        return SDL_WaitEventTimeout(nullptr, milliseconds);
    // Without a display, SDL would wait by polling a thousand times a second.
    SDL_Delay(static_cast<unsigned>(milliseconds));
    return false;
}

}

void Window::Play() {
    Screen& screen = *Screen::Current();
    SDL_StopTextInput();
    LeaveWithTheTerminal();
    double last = Clock::MachineSeconds();
    auto advance = [&] {
        double before = std::exchange(last, Clock::MachineSeconds());
        Scene::Advance(last - before);
    };
    while (!Application::IsQuitting()) {
        SDL_Event event;
        while (SDL_PollEvent(&event))
            HandleEvent(event, screen);
        FollowEditing(screen);
        advance();
        bool moving = IsVisible(screen) && screen.Paint();
        Http::Advance(std::max(0.0, last + FrameLength - Clock::MachineSeconds()));
        double rest = last + Scene::IdleSeconds() - Clock::MachineSeconds();
        bool woken = !moving && rest > 0 && WaitForEvent(rest);
        if (double left = last + FrameLength - Clock::MachineSeconds(); left > 0)
            SDL_Delay(static_cast<unsigned>(left * 1000));
        // The clock catches up before the event is handled, or what the player starts by it would begin too early.
        if (woken)
            advance();
    }
}
