#pragma once
#include "engine/Files.h"
#include "engine/Resources.h"
#include "engine/Scene.h"
#include <cstdlib>

// Scene files for one test, and the scene that is built from them.
struct SceneFolder {
    SceneFolder() {
        std::string pattern = std::filesystem::temp_directory_path() / "scenes-XXXXXX";
        folder = mkdtemp(pattern.data());
        std::filesystem::create_directories(folder / "scenes/templates");
    }
    ~SceneFolder() {
        Scene::Close();
        std::filesystem::remove_all(folder);
    }

    // Gives the file a name of its own, since files are read once in a run.
    std::string Write(const std::string& text, const std::string& place = "scenes/") {
        static int number = 0;
        std::string name = "file" + std::to_string(number++);
        Files::Replace(folder / (place + name + ".xml"), text);
        Resources::AddFolder(folder);
        return name;
    }

    // The scene's Canvas with these elements in it.
    Object& Show(const std::string& elements) {
        Scene::Load(Write("<scene><column name='Canvas'>" + elements + "</column></scene>"));
        Scene::Advance(0);
        return *Scene::Find("Canvas");
    }

    std::filesystem::path folder;
};
