#pragma once
#include "engine/Component.h"
#include <string>

// Lets a scene file name what a button shows or hides. That happens before any code hears of the press.
class ShowHideOnClick : public Component {
public:
    // Takes the name of an object above the button, or the path of any object from the root.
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
