#pragma once
#include "engine/Object.h"
#include <functional>

// Shows one page of a list that is longer than its slots. These are children of `list` named `slot` and numbered from
// 0, at the end or where the name has "{}". Brings `page` back into the list, calls `fill` with each slot that has an
// entry, hides the other slots, and shows the buttons "Up" and "Down" where they lead somewhere.
void ShowPageWithButtons(Object& list, const std::string& slot, int count, int& page,
                         const std::function<void(Object& slot, int entry)>& fill);
// Fills the slots like ShowPageWithButtons, for a list with other buttons or none. Returns the number of the last page.
int FillPage(Object& list, const std::string& slot, int count, int& page,
             const std::function<void(Object& slot, int entry)>& fill);

// Gives a list `count` rows: makes missing ones from the template, and hides those that are too many. Returns the rows
// that are shown.
std::vector<Object*> ShowRows(Object& list, std::string_view rowTemplate, std::size_t count);
