#pragma once
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Preferences.h"

// A new, empty home folder for as long as it lives.
struct Home : TemporaryFolder {
    Home() { Application::Set("home", path); }

    // Reads the files again, as a game does that starts anew.
    void Reopen() const {
        Application::Set("home", path / "other");
        Preferences::GetText("");
        Application::Set("home", path);
    }
};
