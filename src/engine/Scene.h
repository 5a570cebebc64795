#pragma once
#include "engine/Object.h"
#include <string>
#include <string_view>

// The scene that is shown, and the objects kept across scenes.
class Scene {
public:
    // Loads "resources/scenes/<name>.xml" in place of the current scene, before the next frame.
    static void Load(std::string name);
    static const std::string& Name();

    // Finds an object of the scene or a kept one, hidden or not, by its path from any root: "Canvas/Top/nickname",
    // "sdk".
    static Object* Find(std::string_view path);
    // Adds a root object to the scene.
    static Object& Create(std::string name);

    // Runs one frame: advances the clock and the tasks, calls every visible component's Update, and frees what was
    // destroyed.
    static void Advance(double realSeconds);
    // Real seconds for which no frame is needed, unless the player does something. Never more than a quarter, so an
    // Update that counts time is still on time; one that counts frames is not.
    static double IdleSeconds();
    // Ends the scene and the kept objects with it.
    static void Close();

    // The parents of all root objects: of this scene's, and of those kept across scenes.
    static Object& Top();
    static Object& Kept();
};
