#pragma once
#include "partner/Partner.h"
#include "shell/ItemCell.h"
#include "shell/LivePanel.h"

namespace partner {

// A page or a window of the partner's screen. Nobody tells it what has changed: it is filled whenever it comes into
// sight, and again after every change to the partner for as long as it can be seen.
class Page : public LivePanel {
public:
    void Fill() override = 0;
};

// The partner of the running game.
inline Partner& ThePartner() {
    return *Partner::current;
}

// The scene's one panel of that class.
template <class Kind>
Kind& The() {
    return *Panel::All<Kind>().at(0);
}

// The object at that path below the partner's screen.
Object& OnScreen(const std::string& path);

// Fills a list that has only one page; entries that find no place on it are left out.
void FillEach(Object& list, const std::string& prefix, std::size_t count,
              const std::function<void(Object& child, std::size_t entry)>& fill);

std::string PortraitOf(const PlayerCopy& pc);
CellLook LookOf(const Item2& item);
CellLook LookOf(const Equipment2& piece);
// The item's name, how many the bag holds (in red while they are too few) and how many are needed: "九天魔晶 3/20".
std::string HeldOfNeeded(std::string_view id, std::int64_t count);

}
