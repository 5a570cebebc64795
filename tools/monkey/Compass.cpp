#include "Compass.h"
#include "engine/Object.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr int StepsOfAGoal = 25; // on the way there, and around it
}

void Compass::See(const std::vector<Object*>& controls) {
    if (openers.empty())
        for (const std::string& way : ways.Lines())
            openers[way.substr(0, way.find('\t'))] = way.substr(way.find('\t') + 1);
    for (const Object* control : controls)
        if (openers.emplace(control->Path(), lastOpener).second)
            ways.Add(control->Path() + "\t" + lastOpener);
}

Object* Compass::Choose(const std::vector<Object*>& controls, Random::Source& dice) {
    std::vector<std::string> paths;
    if (--stepsLeft <= 0) {
        for (const auto& [path, opener] : openers)
            paths.push_back(path);
        goal = paths[SeldomUsed(paths, dice)];
        used.Add(goal); // counted at once, or a control that is gone for good would stay the goal for ever
        stepsLeft = StepsOfAGoal;
    }
    Object* chosen = TowardsGoal(controls);
    if (!chosen) {
        paths.resize(controls.size());
        std::ranges::transform(controls, paths.begin(), &Object::Path);
        chosen = controls[SeldomUsed(paths, dice)];
    }
    used.Add(chosen->Path());
    if (chosen->Path() == goal)
        goal.clear();
    if (chosen->Parent()->name != "Dialog")
        lastOpener = chosen->Path();
    return chosen;
}

// The last control on the way to the goal that is on the screen. None when that is the one just pressed, which then led
// nowhere.
Object* Compass::TowardsGoal(const std::vector<Object*>& controls) {
    for (std::string path = goal; !path.empty() && path != lastOpener; path = openers[path])
        if (auto here = std::ranges::find(controls, path, &Object::Path); here != controls.end())
            return *here;
    return nullptr;
}

std::size_t Compass::SeldomUsed(const std::vector<std::string>& paths, Random::Source& dice) {
    std::vector<double> weights;
    for (const std::string& path : paths)
        weights.push_back(1 / std::pow(1 + used.Count(path), 2));
    return std::discrete_distribution<std::size_t>(weights.begin(), weights.end())(dice);
}
