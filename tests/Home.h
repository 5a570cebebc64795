#pragma once
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Preferences.h"

// The game's home folder, which is new and empty, and deleted with this object.
struct Home : TemporaryFolder {
    Home() { Application::Set("home", path); }

    // Reads the preferences again, as a newly started game does.
    void Reopen() const {
        Application::Set("home", path / "other");
        Preferences::GetText("");
        Application::Set("home", path);
    }
};
