/*
 * Ties components to their object and their tasks, and finds the kind of a component by its class
 * name.
 */
#include "engine/Component.h"
#include <map>

namespace {

// The map is built on first use, so it exists even when a static Registered in another source file
// is constructed first.
std::map<std::string, const ComponentKind*, std::less<>>& Classes() {
    static std::map<std::string, const ComponentKind*, std::less<>> classes;
    return classes;
}

}

// `nextNode` is dereferenced here, so it must be set before a component is constructed.
Component::Component() : node(*nextNode), kind(nextKind) {}

Component::~Component() {
    Tasks::Stop(this);
}

void Component::Run(Task task) {
    Tasks::Run(this, std::move(task));
}

void Component::StopTasks() {
    Tasks::Stop(this);
}

void ComponentClasses::Register(const char* name, const ComponentKind& kind) {
    Classes()[name] = &kind;
}

const ComponentKind* ComponentClasses::Find(std::string_view name) {
    auto found = Classes().find(name);
    return found == Classes().end() ? nullptr : found->second;
}
