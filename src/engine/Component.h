#pragma once
#include "engine/Object.h"
#include "engine/Task.h"
#include <string_view>

// What an object can do. A panel of the game is one component on the panel's object.
//
// Its moments, in this order: Created when the object is built, Start the first time it is visible, Shown and Hidden
// each time its visibility changes, Update every frame while it is visible, Destroyed at its end. Its operations may
// be called before it was ever shown.
//
// A scene or a template is built as a whole before the first Created. What a Created or a Start brings to the screen
// starts when that call is done.
class Component {
public:
    Component();
    virtual ~Component();
    Component(const Component&) = delete;
    Component& operator=(const Component&) = delete;

    Object& node;

    virtual void Created() {}
    virtual void Start() {}
    virtual void Shown() {}
    virtual void Update() {}
    virtual void Hidden() {}
    virtual void Destroyed() {}
    // What a copy of the object takes over from the original.
    virtual void CopyFrom(const Component&) {}

    // Starts a waiting task of this component. It runs at once up to its first wait, and ends when it is done, when
    // the component stops its tasks, or when the object is hidden or destroyed. What must not be lost on the way (a
    // payment, a write to the server) runs on the kept object.
    void Run(Task task);
    // May be called from inside one of the tasks: that one runs on to its next wait and ends there.
    void StopTasks();

protected:
    // Short ways to what lies below the panel's object.
    Object& At(std::string_view path) { return node.At(path); }
    void OnClick(std::string_view path, std::function<void()> action) { At(path).OnClick(std::move(action)); }
    void SetText(std::string_view path, std::string text) { At(path).SetText(std::move(text)); }
    void Show(std::string_view path, bool shown = true) { At(path).Show(shown); }
    void Hide(std::string_view path) { At(path).Hide(); }

private:
    friend class Object;
    friend class Moments;
    // What is being made, for the constructor to read.
    static inline Object* nextNode = nullptr;
    static inline const ComponentKind* nextKind = nullptr;

    const ComponentKind* kind;
    enum class Stage { Built, Created, Started, Ended } stage = Stage::Built;
    bool visible = false; // as it was last told
};

// How a class of components is made, and whether a frame must call it.
struct ComponentKind {
    std::unique_ptr<Component> (*make)();
    bool updates;
};

template <class C>
inline constexpr bool HasOwnUpdate = !std::same_as<decltype(&C::Update), void (Component::*)()>;

template <class C>
inline constexpr ComponentKind KindOf = {[] { return std::unique_ptr<Component>(std::make_unique<C>()); },
                                         HasOwnUpdate<C>};

template <std::derived_from<Component> C>
C& Object::Add() {
    return static_cast<C&>(Adopt(KindOf<C>));
}

// Lets scene files name a component: `const Registered<Pet> registered{"Pet"};` in Pet.cpp.
class ComponentClasses {
public:
    static void Register(const char* name, const ComponentKind& kind);
    static const ComponentKind* Find(std::string_view name);
};

template <class C>
class Registered {
public:
    explicit Registered(const char* name) { ComponentClasses::Register(name, KindOf<C>); }
};
