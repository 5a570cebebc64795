#include "engine/Scene.h"
#include "engine/Clock.h"
#include "engine/Http.h"
#include "engine/Input.h"
#include "engine/Lifecycle.h"
#include "engine/SceneReader.h"
#include "engine/Task.h"
#include <optional>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace {

constexpr double LongestRest = 0.25; // less than the longest frame that game time follows

std::string current;
std::optional<std::string> next;

void Open(const std::string& name) {
    Scene::Top().DestroyChildren();
    current = name;
    Lifecycle::CreatedCallsDeferred deferred;
    SceneReader::ReadScene(name, Scene::Top());
}

// Reading a scene and its tables leaves megabytes of holes, which the C library would keep for good.
void GiveBackMemory() {
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

}

Object& Scene::Top() {
    static Object& top = *new Object;
    return top;
}

Object& Scene::Kept() {
    static Object& kept = *new Object;
    return kept;
}

void Scene::Load(std::string name) {
    next = std::move(name);
}

const std::string& Scene::Name() {
    return current;
}

Object* Scene::Find(std::string_view path) {
    Object* found = Top().Find(path);
    return found ? found : Kept().Find(path);
}

Object& Scene::Create(std::string name) {
    return Top().Create(std::move(name));
}

void Scene::Advance(double realSeconds) {
    Http::Advance(); // first, so that no request is answered in the frame that sent it, however slow that frame is
    if (next) {
        Open(*std::exchange(next, std::nullopt));
        GiveBackMemory();
    }
    Clock::NextFrame(realSeconds);
    Tasks::Advance();
    Lifecycle::Update();
    Input::Advance(realSeconds);
    Lifecycle::FreeBuried();
}

double Scene::IdleSeconds() {
    return next || Http::IsBusy() ? 0 : Tasks::SecondsUntilDue(LongestRest);
}

void Scene::Close() {
    Top().DestroyChildren();
    Kept().DestroyChildren();
    Lifecycle::FreeBuried();
    next.reset();
    current.clear();
}
