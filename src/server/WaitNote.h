#pragma once
#include "engine/Input.h"
#include "engine/Task.h"
#include "model/World.h"

// Tells the player that the game waits for the server, unless that answers at once: most pages show nothing of their
// own meanwhile. The task that waits holds it. It speaks only for a request right after a press, since the player
// doesn't wait for what the game asks by itself.
class WaitNote {
public:
    explicit WaitNote(bool byPlayer) {
        if (double since = Input::SecondsSinceRelease(); byPlayer && since < Patience)
            Tasks::Run(this, Tell(Patience - since));
    }
    ~WaitNote() { Tasks::Stop(this); }
    WaitNote(const WaitNote&) = delete;
    WaitNote& operator=(const WaitNote&) = delete;

private:
    static constexpr double Patience = 0.5; // real seconds since the press

    static Task Tell(double seconds) {
        co_await RealSeconds(seconds);
        Game().ShowRollTip("正在等待服务器……");
    }
};
