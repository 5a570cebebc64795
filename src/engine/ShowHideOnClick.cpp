/*
 * Remembers which object a button shows or hides, and looks it up anew at each click. The nearest
 * object above the button with that name wins; otherwise the text is a path from the root.
 */
#include "engine/ShowHideOnClick.h"
#include "engine/Controls.h"

void ShowHideOnClick::Set(std::string newPath, bool nowShows) {
    path = std::move(newPath);
    shows = nowShows;
}

void ShowHideOnClick::Created() {
    node.Get<Button>()->onClick.AddFromScene([this] { Target().Show(shows); });
}

void ShowHideOnClick::CopyFrom(const Component& original) {
    const auto& from = static_cast<const ShowHideOnClick&>(original);
    Set(from.path, from.shows);
}

Object& ShowHideOnClick::Target() {
    for (Object* above = node.Parent(); above; above = above->Parent())
        if (above->name == path)
            return *above;
    return node.Root().At(path);
}
