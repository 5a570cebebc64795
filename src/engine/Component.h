#pragma once
#include "engine/Object.h"
#include "engine/Task.h"
#include <string_view>

// What an object can do. A panel of the game is one component on the panel's object.
//
// Its moments, in this order: Created when the object is built, Start the first time it is visible, Shown and Hidden
// each time its visibility changes, Update every frame while it is visible, Destroyed at its end. Its operations may
// be called before it was ever shown.
class Component {
public:
    Component() : node(*Object::building) {}
    virtual ~Component() = default;
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    Object& node;

    virtual void Created() {}
    virtual void Start() {}
    virtual void Shown() {}
    virtual void Update() {}
    virtual void Hidden() {}
    virtual void Destroyed() {}

    // Starts a waiting task of this component. It runs at once up to its first wait, and ends when it is done, when
    // the component stops its tasks, or when the object is hidden or destroyed. What must not be lost on the way (a
    // payment, a write to the server) runs on the kept object.
    void Run(Task task);
    // May be called from inside one of the tasks: that one runs on to its next wait and ends there.
    void StopTasks();
    // Calls the action every so many seconds of game time, until the tasks are stopped.
    void Repeat(double seconds, std::function<void()> action);

protected:
    // Short ways to what lies below the panel's object.
    Object& At(std::string_view path) { return node.At(path); }
    void OnClick(std::string_view path, std::function<void()> action) { At(path).OnClick(std::move(action)); }
    void SetText(std::string_view path, std::string text) { At(path).SetText(std::move(text)); }
    void Show(std::string_view path, bool shown = true) { At(path).Show(shown); }
    void Hide(std::string_view path) { At(path).Hide(); }
};

// Lets scene files name a component: `const Registered<Pet> registered{"Pet"};` in Pet.cpp.
class ComponentClasses {
public:
    using Builder = void (*)(Object&);
    static void Register(const char* name, Builder build);
    static Builder Find(std::string_view name);
};

template <class C>
class Registered {
public:
    explicit Registered(const char* name) {
        ComponentClasses::Register(name, [](Object& node) { node.Add<C>(); });
    }
};
