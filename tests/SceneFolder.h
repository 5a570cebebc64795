#pragma once
#include "engine/Files.h"
#include "engine/Resources.h"
#include "engine/Scene.h"

// Scene files for one test, and the scene that is built from them.
struct SceneFolder {
    SceneFolder() { std::filesystem::create_directories(folder.path / "scenes/templates"); }
    ~SceneFolder() { Scene::Close(); }

    // Writes a scene file and returns its name, which is always a new one: a file that was read may not be read again.
    std::string Write(const std::string& text, const std::string& place = "scenes/") {
        static int number = 0;
        std::string name = "file" + std::to_string(number++);
        Files::Replace(folder.path / (place + name + ".xml"), text);
        Resources::AddFolder(folder.path);
        return name;
    }

    // Builds a scene from these elements, and returns the Canvas that holds them.
    Object& Show(const std::string& elements) {
        Scene::Load(Write("<scene><column name='Canvas'>" + elements + "</column></scene>"));
        Scene::Advance(0);
        return *Scene::Find("Canvas");
    }

    TemporaryFolder folder;
};
