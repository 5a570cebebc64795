#pragma once
#include "engine/Application.h"
#include "engine/Preferences.h"
#include <cstdlib>
#include <filesystem>

// A new, empty home folder for as long as it lives.
struct Home {
    Home() {
        std::string pattern = std::filesystem::temp_directory_path() / "home-XXXXXX";
        folder = mkdtemp(pattern.data());
        Application::Set("home", folder);
    }
    ~Home() { std::filesystem::remove_all(folder); }

    // Reads the files again, as a game does that starts anew.
    void Reopen() const {
        Application::Set("home", folder / "other");
        Preferences::Has("");
        Application::Set("home", folder);
    }

    std::filesystem::path folder;
};
