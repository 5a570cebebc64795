/*
 * Builds and refreshes a list with one item per slot, plus an offer for the next purchase. Start
 * makes the items in slot order, and the other methods rely on that order, because an item's
 * position in the list is its slot number. Fill reads the role's state afresh on each call and
 * hands the lower part to FillOffer. The buttons only call into the slots namespace, so paying and
 * saving happen there.
 */
#include "progression/MaterialSlotPage.h"
#include "engine/Numbers.h"
#include "progression/Looks.h"

namespace {
// Binds a track at compile time, so that each of the four pages is a type of its own with a
// constructor that takes no arguments.
template <const slots::Track& Track>
struct PageOf : MaterialSlotPage {
    PageOf() : MaterialSlotPage(Track) {}
};

const Registered<PageOf<slots::WarSouls>> warSouls{"FireInfinite"};
const Registered<PageOf<slots::Attire>> attire{"HolyAttire"};
const Registered<PageOf<slots::Relics>> relics{"Sacraments"};
const Registered<PageOf<slots::PetAssists>> petAssists{"PetHelp"};

// The lunar mansions, which mark the slots: a row of seven is a quarter of the sky.
constexpr const char* Mansions[] = {"角", "亢", "氐", "房", "心", "尾", "箕", "斗", "牛", "女", "虚", "危", "室", "壁",
                                    "奎", "娄", "胃", "昴", "毕", "觜", "参", "井", "鬼", "柳", "星", "张", "翼", "轸"};
}

void MaterialSlotPage::Start() {
    At("Seal").SetSprite("Brush/" + std::string(track.mark));
    SetText("Promise", "每个" + std::string(track.name) + track.promise);
    Object& content = At("Scroll View/Viewport/Content");
    for (int slot = 0; slot < slots::Count(*Player::current, track); slot++) {
        Object& item = *items.emplace_back(&content.CreateFrom("Growth/Slot"));
        item.name = "Item" + numbers::Text(slot);
        // There are 28 signs, so the remainder starts them over: slot 28 gets the sign of slot 0
        // again.
        item.At("Mark").SetText(Mansions[static_cast<std::size_t>(slot) % std::size(Mansions)]);
        item.At("Number").SetText(numbers::Text(slot + 1));
        item.At("Buy").OnClick([this, slot] { slots::AskToBuy(*Player::current, track, slot); });
    }
    OnClick("Next", [this] {
        // Looked up at the press, not in Start, so slots bought in the meantime are skipped.
        if (auto slot = CheapestFree())
            slots::AskToBuy(*Player::current, track, *slot);
    });
    OnClick("Strong", [this] { slots::Strengthen(*Player::current, track); });
}

// The first free slot is also the cheapest, because the price step of all four tracks is positive.
// It goes through the items, so it finds nothing before Start has made them.
std::optional<int> MaterialSlotPage::CheapestFree() const {
    for (int slot = 0; slot < std::ssize(items); slot++)
        if (!slots::IsBought(*Player::current, track, slot))
            return slot;
    return std::nullopt;
}

void MaterialSlotPage::Fill() {
    Player& role = *Player::current;
    int slot = 0, owned = 0;
    for (Object* item : items) {
        bool bought = slots::IsBought(role, track, slot);
        SetChosen(*item, bought);
        item->At("Buy").Show(!bought);
        item->At("Price").SetText(bought ? "" : numbers::Text(slots::PriceOf(track, slot)));
        owned += bought;
        slot++;
    }
    // After the loop `slot` has become the number of items, the total in "3/20".
    SetText("Owned", "已" + std::string(track.verb) + " " + numbers::Text(owned) + "/" + numbers::Text(slot));
    SetText("Text", slots::Summary(role, track));
    SetText("Counted", slots::EffectLabel(role, track));
    Show("Counted", track.describeEffect != nullptr);
    FillOffer(role);
}

// A slot to buy and a level to strengthen can be on offer together. Only when the track has
// neither does "Complete" take the place of the offer.
void MaterialSlotPage::FillOffer(Player& role) {
    auto next = CheapestFree();
    Show("Offer", next || track.strength);
    Show("Complete", !next && !track.strength);
    Show("Next", next.has_value());
    Show("Strong", track.strength != nullptr);
    if (track.strength) {
        double price = slots::StrengthPrice(role, track);
        SetText("Strong", "强化 +" + numbers::Text((*role.xo).*track.strength) + " · " + numbers::Text(price) + "个");
        ShowPrice(At("Offer/Price"), role, track.material, price);
    }
    // Must come after the strength block: both fill the same price row, and while a slot is free
    // its price is the one to stay. The row asks for one more than the button says, 1001 against
    // 1000 for the first slot of WarSouls.
    if (next) {
        SetText("Next", track.verb + ("第" + numbers::Text(*next + 1)) + "个 · " +
                            numbers::Text(slots::PriceOf(track, *next)) + "个");
        ShowPrice(At("Offer/Price"), role, track.material, slots::NeededFor(track, *next));
    }
    SetText("Offer/Source", std::string("可在仙界副本或者商城》仙坊获取") + (next ? "，背包里要比价格多一个" : "") +
                                (track.strength ? "；每次强化再加2%" : ""));
}
