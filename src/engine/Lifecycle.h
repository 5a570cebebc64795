#pragma once
#include <memory>

class Component;
class Object;

// Tells components what happens to their objects, in order and each moment once, whatever the handlers do to the tree
// meanwhile.
class Lifecycle {
public:
    // While one exists, new components wait to be told that they are created: a scene is built as a whole before it
    // comes to life.
    class CreatedCallsDeferred {
    public:
        CreatedCallsDeferred();
        ~CreatedCallsDeferred();
        CreatedCallsDeferred(const CreatedCallsDeferred&) = delete;
        CreatedCallsDeferred& operator=(const CreatedCallsDeferred&) = delete;
    };

    static void Added(Component& component);
    static void VisibilityChanged(Object& node);
    // Ends the components on this object and below it.
    static void End(Object& node);
    static void End(Component& component);

    static void Update();
    // Keeps what was destroyed until the frame is over, because handlers may still be running on it.
    static void Bury(std::unique_ptr<Object> object);
    static void Bury(std::unique_ptr<Component> component);
    static void FreeBuried();

private:
    class Telling;
    static void Create(Component& component);
    static void TellVisible(Component& component);
    static void TellHidden(Component& component);
};
