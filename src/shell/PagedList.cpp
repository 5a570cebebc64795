#include "shell/PagedList.h"
#include <algorithm>

void ShowPage(Object& list, const std::string& slot, int count, int& page,
              const std::function<void(Object& slot, int entry)>& fill) {
    int slots = 0;
    while (list.Find(slot + std::to_string(slots)))
        slots++;
    int last = slots > 0 ? std::max(count - 1, 0) / slots : 0;
    page = std::clamp(page, 0, last);
    for (int i = 0; i < slots; i++) {
        Object& shown = list.At(slot + std::to_string(i));
        int entry = page * slots + i;
        shown.Show(entry < count);
        if (entry < count)
            fill(shown, entry);
    }
    list.At("Up").Show(page > 0);
    list.At("Down").Show(page < last);
}
