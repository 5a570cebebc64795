#pragma once
#include "engine/Log.h"
#include <exception>
#include <functional>
#include <memory>
#include <vector>

// What runs when a control is used: first the listeners that came with the scene, then those that code has added. The
// former stay when code takes its own away: those of attributes such as hides="Notice", and those that a component adds
// with AddFromScene.
template <class... Args>
class Listeners {
public:
    using Function = std::function<void(Args...)>;

    void Add(Function f) { added.push_back(std::make_shared<Function>(std::move(f))); }
    void AddFromScene(Function f) { fromScene.push_back(std::make_shared<Function>(std::move(f))); }
    void RemoveAdded() { added.clear(); }
    // Replaces all listeners that code has added.
    void Set(Function f) {
        RemoveAdded();
        Add(std::move(f));
    }
    bool Empty() const { return fromScene.empty() && added.empty(); }

    // A listener may add and remove listeners; those of this call still run. One that fails ends the call and is
    // reported, as an Update or a task is: a press must not end the game and lose what is unsaved.
    void Call(Args... args) const {
        auto now = fromScene;
        now.insert(now.end(), added.begin(), added.end());
        try {
            for (const auto& f : now)
                (*f)(args...);
        } catch (const std::exception& error) {
            Log::Error(std::string("a listener failed: ") + error.what());
        }
    }

private:
    std::vector<std::shared_ptr<Function>> fromScene, added;
};
