#pragma once
#include "model/World.h"
#include <utility>

// Sets a switch for its own lifetime, however the batch ends:
//
//     ScopedSwitch muted(World::noshowtip, true);
//
// Tasks that overlap may end in any order: the switch stays set while any of them lasts, and the last one restores the
// value from before the first.
class ScopedSwitch {
public:
    ScopedSwitch(bool& target, bool value)
        : target(target), before(std::exchange(target, value)), earlier(std::exchange(newest, this)) {}
    ~ScopedSwitch() {
        ScopedSwitch* later = nullptr;
        ScopedSwitch** place = &newest;
        for (; *place != this; place = &(*place)->earlier)
            if (&(*place)->target == &target)
                later = *place;
        *place = earlier;
        (later ? later->before : target) = before;
    }
    ScopedSwitch(const ScopedSwitch&) = delete;
    ScopedSwitch& operator=(const ScopedSwitch&) = delete;

private:
    bool& target;
    bool before;
    ScopedSwitch* earlier;
    static inline ScopedSwitch* newest = nullptr;
};

// Covers the screen for its own lifetime, so that no press interferes. The game is saved before and after.
class InputBlocked {
public:
    InputBlocked() { Game().PanelState(true); }
    ~InputBlocked() { Game().PanelState(false); }
    InputBlocked(const InputBlocked&) = delete;
    InputBlocked& operator=(const InputBlocked&) = delete;
};

// Blocks the input during a long batch, and suppresses its dialogs, tips and saves. The game is saved before and after.
class SilentBatch {
    InputBlocked blocked;
    ScopedSwitch muted{World::noshowtip, true};
    ScopedSwitch unlogged{World::nolog, true};
    ScopedSwitch unsaved{World::save, false};
};
