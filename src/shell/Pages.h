#pragma once
#include "engine/Object.h"

// One of several pages at a time, each with a button in a bar. A button opens the page of its own name, or the one that
// its attribute `page` names; so a new page is a line in a scene file. A page fills itself when it is Shown.

// Lets each button of the bar call `select` with its page.
void WirePages(Object& bar, const std::function<void(const std::string& page)>& select);
// Shows that child of `pages`, hides those of the other buttons, and marks its button. The first page stands in for one
// that there isn't.
void ShowOneOf(Object& pages, Object& bar, std::string_view page);
// Marks one button of a bar as chosen, by its name; none when there is no such button.
void ChooseTab(Object& bar, std::string_view name);
