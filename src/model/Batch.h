#pragma once
#include "model/World.h"
#include <utility>

// Sets a switch for as long as it lives, whatever way the batch ends:
//
//     Switched muted(World::noshowtip, true);
class Switched {
public:
    Switched(bool& target, bool value) : target(target), before(std::exchange(target, value)) {}
    ~Switched() { target = before; }
    Switched(const Switched&) = delete;
    Switched& operator=(const Switched&) = delete;

private:
    bool& target;
    bool before;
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
