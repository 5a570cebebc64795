#pragma once
#include "engine/Component.h"
#include <string>

// What a scene file says that a button shows or hides, before any code hears of the press.
class Switch : public Component {
public:
    // An object above the button by its name, or any by its path from the root.
    void Set(std::string newPath, bool nowShows);
    void Created() override;
    void CopyFrom(const Component& original) override;

private:
    Object& Target();

    std::string path;
    bool shows = true;
};

// The page that a button of a bar stands for: page="TheHeart".
class PageName : public Component {
public:
    std::string page;
    void CopyFrom(const Component& original) override { page = static_cast<const PageName&>(original).page; }
};
