/*
 * Times the whole game, drawn into memory, from loading its first scene to a second of fighting. A
 * start in an empty home folder comes first, then one with a late role. The timings after that go
 * on in the scene which the second start leaves behind, so their order matters.
 */
#include "Bench.h"
#include "LateScene.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Http.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "model/World.h"
#include "tools/late_game/LateGame.h"
#include <chrono>
#include <cstdio>
#include <thread>

namespace {

// Measures the time from loading the first scene until the game can be played, with frames as in a window.
void Start(const std::string& name) {
    using Clock = std::chrono::steady_clock;
    auto start = Clock::now(), last = start;
    double longest = 0;
    Scene::Load("Start");
    while (Scene::Name() != "Start 2") {
        auto next = last + std::chrono::duration<double>(FrameLength);
        // The time left is negative when the last frame overran; the sleep then returns at once.
        Http::Advance(std::chrono::duration<double>(next - Clock::now()).count());
        std::this_thread::sleep_until(next);
        // Taken from the clock after the sleep, so a late frame shifts those after it rather than
        // making them hurry.
        last = Clock::now();
        Frame();
        longest = std::max(longest, std::chrono::duration<double>(Clock::now() - last).count());
    }
    std::printf("%10.4f s   %s, its longest frame %.4f s\n",
                std::chrono::duration<double>(Clock::now() - start).count(), name.c_str(), longest);
    std::fflush(stdout);
}

}

void MeasureGame() {
    TemporaryFolder late;
    WriteLateGame(late.path);
    GameInMemory game;
    {
        TemporaryFolder home;
        Application::Set("home", home.path);
        Start("the first start: an account is made");
        // The scene has to close here, while `home` still exists.
        Scene::Close();
    }
    Application::Set("home", late.path);
    Start("a start with a late role");
    Settle();

    Time("an idle frame of the main scene", Frame);
    Time("a frame of the main scene drawn anew", [] {
        Screen::Current()->Forget();
        Frame();
    });
    Time("five tabs, one after the other", [] {
        for (const char* tab : {"Role", "Article", "Shop", "Other", "Fight"}) {
            Game().SelectDownFuction(tab);
            Frame();
        }
    });
    BeginFights();
    Time("a second of a fight", [] {
        for (int i = 0; i < 60; i++)
            Frame();
    });
}
