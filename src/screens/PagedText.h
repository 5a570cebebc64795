#pragma once
#include "engine/Object.h"
#include <string>
#include <string_view>
#include <vector>

// Shows a long text of the game's data a page at a time, with a button for each page. A page begins with its title, on
// a line of its own, which labels the button. The pages share one text object, or each has its own.
class PagedText {
public:
    PagedText(std::string_view resource, std::vector<Object*> texts, std::vector<Object*> buttons);
    PagedText(const PagedText&) = delete; // its buttons know where it is
    PagedText& operator=(const PagedText&) = delete;

    // Shows a page, counted from 0. A number beyond either end shows the page at that end.
    void Turn(int page);
    int Page() const { return current; }

    std::function<void(int page)> onTurn = [](int) {};

    // Returns `count` children of the parent: "name (first)", "name (first + 1)" and so on.
    static std::vector<Object*> Numbered(Object& parent, const std::string& name, int first, int count);

private:
    std::vector<std::string_view> pages;
    std::vector<Object*> texts, buttons;
    int current = 0;
};
