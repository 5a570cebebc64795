/*
 * Gives a button its effect on another object: the click handler finds the target only when
 * pressed, by name going up from the button or else by path from the root.
 */
#include "engine/Switch.h"
#include "engine/Controls.h"

void Switch::Set(std::string newPath, bool nowShows) {
    path = std::move(newPath);
    shows = nowShows;
}

void Switch::Created() {
    node.Get<Button>()->onClick.AddFromScene([this] { Target().Show(shows); });
}

void Switch::CopyFrom(const Component& original) {
    const auto& from = static_cast<const Switch&>(original);
    Set(from.path, from.shows);
}

Object& Switch::Target() {
    for (Object* above = node.Parent(); above; above = above->Parent())
        if (above->name == path)
            return *above;
    return node.Root().At(path);
}
