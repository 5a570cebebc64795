#include "shell/ToastRoom.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "shell/MarkerComponents.h"
#include <algorithm>
#include <optional>

namespace {
constexpr float BottomBar = 84, Margin = 4;
constexpr float Wide = 400, Narrow = 260, LaneStep = 20;

// Whether a control is the large button behind a window that closes it. Toasts may cover a part of such a button, as it
// can be pressed elsewhere.
bool IsBackdrop(Rect place, Rect screen) {
    return place.width * place.height > screen.width * screen.height / 2;
}

// The place with a gap above it, which keeps a toast from lying across the lower edge of the card above.
Rect WithGapAbove(Rect place) {
    constexpr float gap = 12;
    return {place.x, place.y - gap, place.width, place.height + gap};
}

// The stretches of a lane that nothing lies on, the lowest first.
std::vector<Rect> Gaps(Rect lane, std::vector<Rect> taken) {
    std::erase_if(taken, [&](Rect place) { return !place.Overlaps(lane); });
    std::sort(taken.begin(), taken.end(), [](Rect a, Rect b) { return a.Bottom() > b.Bottom(); });
    taken.push_back({lane.x, lane.y, lane.width, 0});
    std::vector<Rect> gaps;
    float bottom = lane.Bottom();
    for (Rect place : taken) {
        if (float room = bottom - place.Bottom() - 2 * Margin; room > 0)
            gaps.push_back({lane.x, place.Bottom() + Margin, lane.width, room});
        bottom = std::min(bottom, place.y);
    }
    return gaps;
}

std::optional<Rect> LowestGap(Rect lane, const std::vector<Rect>& taken, float height) {
    for (Rect gap : Gaps(lane, taken))
        if (gap.height >= height)
            return gap;
    return std::nullopt;
}

Rect TallestGap(Rect wideLane, Rect screen, const std::vector<Rect>& taken) {
    Rect best{wideLane.x, wideLane.y, wideLane.width, 0};
    auto look = [&](Rect lane) {
        for (Rect gap : Gaps(lane, taken))
            if (gap.height > best.height)
                best = gap;
    };
    look(wideLane);
    for (Rect lane{screen.x, screen.y, Narrow, wideLane.height}; lane.Right() <= screen.Right(); lane.x += LaneStep)
        look(lane);
    return best;
}
}

Rect RoomForToasts(Rect screen, float height, const Object* log) {
    std::vector<Rect> keptFree, everything;
    for (auto [object, place] : Input::Uncovered()) {
        if ((log && object->IsWithin(*log)) || IsBackdrop(place, screen))
            continue;
        auto* mark = object->GetAbove<UnderToasts>();
        if (mark)
            place = WithGapAbove(mark->node.Place());
        everything.push_back(place);
        if (mark || object->GetAbove<Control>())
            keptFree.push_back(place);
    }
    if (log && log->IsVisible() && std::ranges::none_of(everything, [&](Rect r) { return r.Overlaps(log->Place()); }))
        return log->Place();

    Rect lane{screen.x + (screen.width - Wide) / 2, screen.y, Wide, screen.height - BottomBar};
    if (auto gap = LowestGap(lane, everything, height))
        return *gap;
    if (auto gap = LowestGap(lane, keptFree, height))
        return *gap;
    return TallestGap(lane, screen, keptFree);
}
