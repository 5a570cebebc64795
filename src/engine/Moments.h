#pragma once
#include <memory>

class Component;
class Object;

// Tells components what happens to their objects, in order and each moment once, whatever the handlers do to the tree
// meanwhile.
class Moments {
public:
    // While one lives, new components wait: a scene is built as a whole before it comes to life.
    class Building {
    public:
        Building();
        ~Building();
        Building(const Building&) = delete;
        Building& operator=(const Building&) = delete;
    };

    static void Added(Component& component);
    static void VisibilityChanged(Object& node);
    // Ends the components on this object and below it.
    static void End(Object& node);
    static void End(Component& component);

    static void Update();
    // Handlers may still be running on what was destroyed, so it is kept until the frame is over.
    static void Bury(std::unique_ptr<Object> object);
    static void Bury(std::unique_ptr<Component> component);
    static void FreeBuried();

private:
    class Telling;
    static void Create(Component& component);
    static void TellVisible(Component& component);
    static void TellHidden(Component& component);
};
