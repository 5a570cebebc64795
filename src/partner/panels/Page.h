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
inline Partner& Mine() {
    return *Partner::current;
}

// The scene's one panel of that class.
template <class Kind>
Kind& The() {
    return *Panel::All<Kind>().at(0);
}

// By its path from the partner's screen.
Object& OnScreen(const std::string& path);

// FillPage for a list of one page: what has no slot is left out.
void FillEach(Object& list, const std::string& prefix, std::size_t count,
              const std::function<void(Object& child, std::size_t entry)>& fill);

std::string PortraitOf(const PlayerCopy& pc);
CellLook LookOf(const Item2& item);
CellLook LookOf(const Equipment2& piece);
// What the bag holds beside what is needed: "九天魔晶 3/20", in red while it isn't enough.
std::string Needs(std::string_view id, std::int64_t count);

}
