#pragma once
#include "engine/Object.h"
#include <string>
#include <string_view>
#include <vector>

// A long text of the game's data, a page at a time, with a button for each page. A page begins with its title, on a line
// of its own; that labels the button. The pages share one text, or each has its own.
class Reader {
public:
    Reader(std::string_view resource, std::vector<Object*> texts, std::vector<Object*> buttons);
    Reader(const Reader&) = delete; // its buttons know where it is
    Reader& operator=(const Reader&) = delete;

    // Counted from 0. Beyond either end the page at that end is shown.
    void Turn(int page);
    int Page() const { return current; }

    std::function<void(int page)> onTurn = [](int) {};

    // The children "Button (first)" and those that follow it.
    static std::vector<Object*> Numbered(Object& parent, const std::string& name, int first, int count);

private:
    std::vector<std::string_view> pages;
    std::vector<Object*> texts, buttons;
    int current = 0;
};
