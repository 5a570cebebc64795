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

    // An object of the scene or a kept one by its path, from any root: "Canvas/Top/nickname", "sdk". Hidden ones too.
    static Object* Find(std::string_view path);
    // A new root object.
    static Object& Create(std::string name);

    // One frame: the clock, the tasks, every visible component's Update, and what was destroyed.
    static void Advance(double realSeconds);
    // Real seconds for which no frame is needed, unless the player does something. Never more than a quarter, so an
    // Update that counts time is still on time; one that counts frames is not.
    static double MayRest();
    // Ends the scene and the kept objects with it.
    static void Close();

    // What the roots hang on: those of this scene, and the kept ones.
    static Object& Top();
    static Object& Kept();
};
