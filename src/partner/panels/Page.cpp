#include "partner/panels/Page.h"
#include "engine/Object.h"
#include "engine/Sprites.h"
#include "engine/Strings.h"
#include "model/Portraits.h"
#include "partner/Pieces.h"
#include "partner/Words.h"
#include "progression/Looks.h"
#include "shell/PagedList.h"

namespace partner {
namespace {

// The name as the item's cell shows it. Those of evil gems are too long, and say enough without their last word.
std::string NameInCell(const Item2& item) {
    constexpr int Longest = 7;
    return CountCharacters(item.nick) > Longest ? Replace(GetQualityColor(item), "宝石", "") : GetQualityColor(item);
}

// Which of a cell's edges has the colour of that quality. Cells have edges for the role's twenty qualities, the
// partner's items only five.
int EdgeOf(int quality) {
    static const std::vector Edges{3, 5, 7, 6, 9};
    return NearestRow(Edges, quality - 1);
}

}

Object& OnScreen(const std::string& path) {
    return OnCanvas("Partner/" + path);
}

void FillEach(Object& list, const std::string& prefix, std::size_t count,
              const std::function<void(Object&, std::size_t)>& fill) {
    int page = 0;
    FillPage(list, prefix, static_cast<int>(count), page,
             [&](Object& child, int entry) { fill(child, static_cast<std::size_t>(entry)); });
}

std::string PortraitOf(const PlayerCopy& pc) {
    return PortraitPath(pc.sex ? FirstMan : FirstWoman);
}

CellLook LookOf(const Item2& item) {
    return {.mark = Sprites::Get("UI/Prop/" + item.id).character,
            .name = NameInCell(item),
            .count = item.count > 0 ? Short(static_cast<double>(item.count)) : "",
            .corner = item.collcetion ? "★" : "",
            .quality = EdgeOf(item.quality)};
}

CellLook LookOf(const Equipment2& piece) {
    return {.mark = Slots[SlotOf(piece).value()].mark,
            .name = GetQualityColor(piece),
            .count = piece.star > 0 ? "★" + Text(piece.star) : Text(piece.level),
            .corner = piece.lockItem ? "锁" : "",
            .quality = EdgeOf(piece.quality)};
}

std::string HeldOfNeeded(std::string_view id, std::int64_t count) {
    return GetQualityColor(CatalogueItem(id)) + " " +
           OwnedOfNeeded(static_cast<double>(ThePartner().bag.Count(id)), static_cast<double>(count));
}

}
