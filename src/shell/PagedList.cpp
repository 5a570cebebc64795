/*
 * Spreads a list's entries over a fixed set of child objects. FillPage counts the slots, clamps
 * the page and fills or hides each slot; ShowPageWithButtons adds the two arrows to that. ShowRows
 * has no pages and grows the list instead.
 */
#include "shell/PagedList.h"
#include "engine/Strings.h"
#include <algorithm>

int FillPage(Object& list, const std::string& slot, int count, int& page,
             const std::function<void(Object& slot, int entry)>& fill) {
    std::string pattern = Contains(slot, "{}") ? slot : slot + "{}";
    auto numbered = [&](int number) { return Replace(pattern, "{}", std::to_string(number)); };
    int slots = 0;
    // Counting ends at the first missing number, so the slots must be numbered without a gap.
    while (list.Find(numbered(slots)))
        slots++;
    // With 10 slots, 20 entries give 19 / 10 = 1 and 21 give 2. Without slots, the division is
    // skipped.
    int last = slots > 0 ? std::max(count - 1, 0) / slots : 0;
    page = std::clamp(page, 0, last);
    for (int i = 0; i < slots; i++) {
        Object& shown = list.At(numbered(i));
        int entry = page * slots + i;
        shown.Show(entry < count);
        if (entry < count)
            fill(shown, entry);
    }
    return last;
}

void ShowPageWithButtons(Object& list, const std::string& slot, int count, int& page,
                         const std::function<void(Object& slot, int entry)>& fill) {
    int last = FillPage(list, slot, count, page, fill);
    list.At("Up").Show(page > 0);
    list.At("Down").Show(page < last);
}

std::vector<Object*> ShowRows(Object& list, std::string_view rowTemplate, std::size_t count) {
    auto rows = list.Children();
    while (rows.size() < count)
        rows.push_back(&list.CreateFrom(rowTemplate));
    for (std::size_t i = 0; i < rows.size(); i++)
        rows[i]->Show(i < count);
    // Cuts only the returned pointers; the hidden rows stay in the list for the next call.
    rows.resize(count);
    return rows;
}
