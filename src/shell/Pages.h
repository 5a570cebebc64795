#pragma once
#include "engine/Object.h"

class Button;

// Functions that show one of several pages at a time, each with a button in a bar. A button opens the page of its own
// name, or the one that its attribute `page` names; so a new page is a line in a scene file. A page fills itself when
// it is Shown.

// Lets each button of the bar call `select` with its page.
void WirePages(Object& bar, const std::function<void(const std::string& page)>& select);
// Shows the child `page` of `pages`, hides the pages of the other buttons, and marks the page's button. If there is no
// such page, shows the first one.
void ShowOneOf(Object& pages, Object& bar, std::string_view page);
// Marks the button of that name as the chosen one of the bar. If there is no such button, marks none.
void HighlightTab(Object& bar, std::string_view name);
// The button that is marked as the chosen one of the bar, or null.
Button* ChosenTab(Object& bar);
