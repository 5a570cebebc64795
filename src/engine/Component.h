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
// A scene or a template is built as a whole before the first Created. Components that a Created or a Start brings to
// the screen get their own Start when that call is done.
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
    // Takes over the state of the original when the object is copied.
    virtual void CopyFrom(const Component&) {}

    // Starts a waiting task of this component. It runs at once up to its first wait, and ends when it is done, when the
    // component stops its tasks, or when the object is hidden or destroyed. What must not be lost on the way (a
    // payment, a write to the server) runs on an object that is kept across scenes.
    void Run(Task task);
    // Ends this component's tasks. If one of them calls it, that one runs on to its next wait and ends there.
    void StopTasks();

protected:
    // Shortcuts to objects below this component's own.
    Object& At(std::string_view path) { return node.At(path); }
    void OnClick(std::string_view path, std::function<void()> action) { At(path).OnClick(std::move(action)); }
    void SetText(std::string_view path, std::string text) { At(path).SetText(std::move(text)); }
    void Show(std::string_view path, bool shown = true) { At(path).Show(shown); }
    void Hide(std::string_view path) { At(path).Hide(); }

private:
    friend class Object;
    friend class Lifecycle;
    // The object and the kind of the component that is being made, for its constructor to read.
    static inline Object* nextNode = nullptr;
    static inline const ComponentKind* nextKind = nullptr;

    const ComponentKind* kind;
    enum class Stage { Built, Created, Started, Ended } stage = Stage::Built;
    bool visible = false; // what the component was last told
};

// How a component of a class is made, and whether each frame must call its Update.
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
