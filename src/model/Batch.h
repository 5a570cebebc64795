#pragma once
#include "model/World.h"
#include <utility>

// Sets a switch for as long as it lives, whatever way the batch ends:
//
//     Switched muted(World::noshowtip, true);
//
// Batches that wait may end in any order: as long as one lasts, the switch stays as it has set it, and the last one
// sets back what was before them all.
class Switched {
public:
    Switched(bool& target, bool value)
        : target(target), before(std::exchange(target, value)), earlier(std::exchange(newest, this)) {}
    ~Switched() {
        Switched* later = nullptr;
        Switched** place = &newest;
        for (; *place != this; place = &(*place)->earlier)
            if (&(*place)->target == &target)
                later = *place;
        *place = earlier;
        (later ? later->before : target) = before;
    }
    Switched(const Switched&) = delete;
    Switched& operator=(const Switched&) = delete;

private:
    bool& target;
    bool before;
    Switched* earlier;
    static inline Switched* newest = nullptr;
};

// Covers the screen while it lives, so that no press gets in between. The game is saved before and after.
class InputBlocked {
public:
    InputBlocked() { Game().PanelState(true); }
    ~InputBlocked() { Game().PanelState(false); }
    InputBlocked(const InputBlocked&) = delete;
    InputBlocked& operator=(const InputBlocked&) = delete;
};

// What most long batches want: no dialogs, tips or saves on the way, and one save at the end.
class Batch {
    InputBlocked blocked;
    Switched muted{World::noshowtip, true};
    Switched unlogged{World::nolog, true};
    Switched unsaved{World::save, false};
};
