/*
 * Tells components when they are created, started, shown, updated, hidden and destroyed, in that
 * order over their lives. Handlers may add, hide or end other components while they run, so calls
 * are not made straight from the tree: components are first gathered in the lists of one shared
 * Waiting, and counters of nested scopes decide when a list is worked off. Who drops out leaves a
 * null in its list. Ended objects and components handed to Bury stay alive until FreeBuried.
 */
#include "engine/Lifecycle.h"
#include "engine/Component.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include <algorithm>
#include <cxxabi.h>
#include <exception>

namespace {

// This is never freed: objects may end after the statics of other files.
struct Waiting {
    // How many CreatedCallsDeferred and Telling scopes are open; only the outermost of each kind
    // works off its list.
    int building = 0;
    int telling = 0;
    std::vector<Component*> built;   // to be told that they are created
    std::vector<Component*> visible; // to be told that they are on the screen
    // The visible components whose kind wants updates.
    std::vector<Component*> updating;
    std::vector<std::unique_ptr<Object>> buriedObjects;
    std::vector<std::unique_ptr<Component>> buriedComponents;
};

Waiting& waiting = *new Waiting;

std::string ClassName(const Component& component) {
    int status = 0;
    // Returns memory from malloc, hence std::free, or null on failure; then the raw name is used.
    char* readable = abi::__cxa_demangle(typeid(component).name(), nullptr, nullptr, &status);
    std::string name = readable ? readable : typeid(component).name();
    std::free(readable);
    return name;
}

// Calls a component's handler and reports what it throws: one panel's fault must not take the others with it.
template <class Moment>
void CallHandler(Component& component, Moment moment) {
    try {
        moment();
    } catch (const std::exception& error) {
        Log::Error(ClassName(component) + " on " + component.node.Path() + " failed: " + error.what());
    }
}

// Puts null in place of the component instead of erasing it, so that loops running over the list
// by index neither skip nor repeat an entry.
void Forget(std::vector<Component*>& list, Component* component) {
    std::ranges::replace(list, component, nullptr);
}

}

// While one exists, components that come to the screen wait. When the outermost one ends, it tells them.
class Lifecycle::Telling {
public:
    Telling() { waiting.telling++; }
    ~Telling() {
        // Handlers called here may open another Telling. That makes the count 2, so the inner one
        // tells nobody, and what it queued is reached by this loop, which reads the size anew each
        // time.
        for (std::size_t i = 0; waiting.telling == 1 && i < waiting.visible.size(); i++)
            if (Component* next = waiting.visible[i])
                TellVisible(*next);
        // Lowered only after the loop, so that inner ones can see that this one is still at work.
        if (--waiting.telling == 0)
            waiting.visible.clear();
    }
};

Lifecycle::CreatedCallsDeferred::CreatedCallsDeferred() {
    waiting.building++;
}

Lifecycle::CreatedCallsDeferred::~CreatedCallsDeferred() {
    if (--waiting.building > 0)
        return;
    // Ends after the loop, so all these components have had their Created call before the first of
    // them is started.
    Telling telling;
    // The list is emptied first, because a Created handler may begin another deferral that fills
    // it anew.
    for (Component* component : std::exchange(waiting.built, {}))
        if (component)
            Create(*component);
}

void Lifecycle::Added(Component& component) {
    if (waiting.building > 0) {
        waiting.built.push_back(&component);
        return;
    }
    Telling telling;
    Create(component);
}

void Lifecycle::Create(Component& component) {
    // Turns away a component that was ended while it waited, or was created already.
    if (component.stage != Component::Stage::Built)
        return;
    // Set before the handler runs, so that the handler cannot cause a second call.
    component.stage = Component::Stage::Created;
    waiting.visible.push_back(&component);
    CallHandler(component, [&] { component.Created(); });
}

void Lifecycle::TellVisible(Component& component) {
    bool living = component.stage == Component::Stage::Created || component.stage == Component::Stage::Started;
    // Checked now rather than when it was queued, since handlers may have hidden or ended the
    // component in between.
    if (component.visible || !living || !component.node.IsVisible())
        return;
    component.visible = true;
    if (component.kind->updates)
        waiting.updating.push_back(&component);
    // Start comes once in a component's life, Shown each time it comes to the screen.
    if (std::exchange(component.stage, Component::Stage::Started) == Component::Stage::Created)
        CallHandler(component, [&] { component.Start(); });
    // Start may have hidden or ended the component.
    if (component.visible)
        CallHandler(component, [&] { component.Shown(); });
}

void Lifecycle::TellHidden(Component& component) {
    // Lets through only components that were told they are visible, and each of them once.
    if (!std::exchange(component.visible, false))
        return;
    if (component.kind->updates)
        Forget(waiting.updating, &component);
    component.StopTasks();
    Input::Forget(component);
    CallHandler(component, [&] { component.Hidden(); });
}

void Lifecycle::VisibilityChanged(Object& node) {
    bool visible = node.IsVisible();
    std::vector<Component*> changed;
    auto collect = [&](auto& self, Object& object) -> void {
        for (const auto& component : object.components)
            if (component->visible != visible)
                changed.push_back(component.get());
        for (const auto& child : object.children)
            if (child->shown)
                self(self, *child);
    };
    // The tree is walked to the end before any handler runs, since a handler may change it. Hidden
    // children are left out: they are invisible before and after.
    collect(collect, node);

    Telling telling;
    for (Component* component : changed)
        if (visible)
            waiting.visible.push_back(component);
        else if (!component->node.IsVisible())
            TellHidden(*component);
}

void Lifecycle::End(Component& component) {
    TellHidden(component);
    // A component that was still waiting for its Created call gets no Destroyed call either.
    if (std::exchange(component.stage, Component::Stage::Ended) != Component::Stage::Built)
        CallHandler(component, [&] { component.Destroyed(); });
    // Once more, as the handlers for Hidden and Destroyed may have started new tasks.
    component.StopTasks();
    Forget(waiting.built, &component);
    Forget(waiting.visible, &component);
}

void Lifecycle::End(Object& node) {
    std::vector<Component*> ending;
    auto collect = [&](auto& self, Object& object) -> void {
        object.destroyed = true;
        for (const auto& component : object.components)
            ending.push_back(component.get());
        for (const auto& child : object.children)
            if (!child->destroyed)
                self(self, *child);
    };
    // The whole branch is marked destroyed before the first handler runs. Parents are told before
    // their children.
    collect(collect, node);

    Telling telling;
    for (Component* component : ending)
        End(*component);
}

void Lifecycle::Update() {
    // The count is taken beforehand, so components that appear during an update have their first
    // one next time. Access is by index because the list may grow and move in memory.
    for (std::size_t i = 0, count = waiting.updating.size(); i < count; i++)
        if (Component* component = waiting.updating[i])
            CallHandler(*component, [&] { component->Update(); });
    // Removes the gaps that Forget left, now that no index is in use.
    std::erase(waiting.updating, nullptr);
}

// Keeps the object alive for callers that may still be working with it.
void Lifecycle::Bury(std::unique_ptr<Object> object) {
    waiting.buriedObjects.push_back(std::move(object));
}

void Lifecycle::Bury(std::unique_ptr<Component> component) {
    waiting.buriedComponents.push_back(std::move(component));
}

void Lifecycle::FreeBuried() {
    // Destructors may bury more, which then goes into the emptied lists and waits for the next
    // call. Locals end in reverse order, so the components are freed before the objects.
    auto objects = std::exchange(waiting.buriedObjects, {});
    auto components = std::exchange(waiting.buriedComponents, {});
}
