#pragma once
#include "engine/Object.h"
#include <functional>

// A list longer than its page shows the same few slots again and again: children of `list` that are named `slot` and
// numbered from 0, at the end or where the name has "{}". Brings the page back into the list, calls `fill` with each
// slot that has an entry, hides the others, and offers the buttons "Up" and "Down" where they lead somewhere.
void ShowPage(Object& list, const std::string& slot, int count, int& page,
              const std::function<void(Object& slot, int entry)>& fill);
// The same for a list with other buttons, or none. Returns the number of the last page.
int FillPage(Object& list, const std::string& slot, int count, int& page,
             const std::function<void(Object& slot, int entry)>& fill);

// A list that shows all its entries has a row for each: made from the template while there are too few, hidden when
// there are too many. Returns those that are shown.
std::vector<Object*> ShowRows(Object& list, std::string_view rowTemplate, std::size_t count);
