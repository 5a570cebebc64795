/*
 * Draws the cards of the four accessories and connects their buttons to the functions in
 * `accessories`. Three pieces share one table and one drawing method; the magic weapon has its
 * own, because it is paid for with four orbs and can be locked. Drawing only reads the role: the
 * next step and the bag's counts decide which button appears. A button that makes or raises a
 * piece leads to RefreshAfterPurchase, which recalculates the role's values and may then leave the
 * event tab.
 */
#include "progression/AccessoryCards.h"
#include "engine/Numbers.h"
#include "inventory/AccessoryExchange.h"
#include "inventory/ItemSlot.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "progression/Accessories.h"
#include "progression/Breakthrough.h"
#include "progression/Looks.h"

// `name` is the button that makes the first piece, `name` + "LV" the one that raises it, and `name` + "Card" the rest.
struct AccessoryCards::Card {
    std::string name;
    accessories::Track track;
};

// The names are those of the scene's objects and needn't match the track: "Armor" is the fashion
// piece.
const AccessoryCards::Card AccessoryCards::Cards[] = {
    {"HiddenWeapon", accessories::HiddenWeapon}, {"Armor", accessories::Fashion}, {"Mounts", accessories::Mount}};

namespace {
const Registered<AccessoryCards> registered{"AccessoryCards"};

std::string Price(const Player& role, std::string_view material, int price) {
    return ColouredName(material) + " " + OwnedOfNeeded(role.bag.Count(material), price);
}

void ShowPiece(Object& card, const Equipment* piece, Equipment::Place place) {
    if (piece)
        ShowInSlot(card.At("Cell"), *piece);
    else
        ShowEmptySlot(card.At("Cell"), place);
    card.At("Name").SetText(piece ? GetQualityColor(*piece) : "尚未拥有");
}
}

void AccessoryCards::Start() {
    for (const Card& card : Cards) {
        // The handlers keep a reference to the table entry and run long after this loop, so the
        // table has to be static.
        OnClick(card.name, [this, &card] {
            ExchangeForAccessory(ExchangeOf(card.track.place).material);
            RefreshAfterPurchase();
        });
        // Refreshes only after a step that was really made, while the exchange above refreshes
        // whatever its outcome.
        OnClick(card.name + "LV", [this, &card] {
            if (accessories::Advance(*Player::current, card.track))
                RefreshAfterPurchase();
        });
    }
    OnClick("MagicWeaponLV", [this] {
        if (accessories::MagicWeaponLV(*Player::current))
            RefreshAfterPurchase();
    });
    // QuickUpgrade recalculates and saves by itself, so no refresh follows here.
    OnClick("Quick", [] { accessories::QuickUpgrade(*Player::current); });
}

void AccessoryCards::RefreshAfterPurchase() {
    // Advance and MagicWeaponLV leave this recalculation to their caller.
    Game().UpdateTopUI(true, true);
    Breakthrough::CloseTransfer();
}

void AccessoryCards::Fill() {
    for (const Card& card : Cards)
        FillTrack(*Player::current, card);
    FillMagicWeapon(*Player::current);
}

void AccessoryCards::FillTrack(const Player& role, const Card& card) {
    Object& view = At(card.name + "Card");
    const Equipment* piece = accessories::PieceOf(role, card.track);
    const AccessoryExchange& first = ExchangeOf(card.track.place);
    auto step = accessories::NextStep(role, card.track);
    // At most one of the two buttons shows: an exchange needs the piece to be missing, and
    // NextStep gives a step only when there is one.
    bool exchanges = !piece && role.bag.Count(first.material) >= first.price;
    bool advances = step && role.bag.Count(card.track.material) >= step->price;

    ShowPiece(view, piece, card.track.place);
    std::string level = piece ? " " + numbers::Fixed(static_cast<double>(piece->level), 0) + "级" : "";
    // The arrow appears only while there is a next step: level 20 with a step to 25 reads "20级 ›
    // 25级", and a missing piece shows just its name.
    view.At("Level").SetText(first.accessory + level + (step ? " › " + numbers::Text(step->level) + "级" : ""));
    // Three cases: a next step shows its material, a piece without one is at its highest level,
    // and no piece shows what the first exchange takes.
    view.At("Price").SetText(step    ? Price(role, card.track.material, step->price)
                             : piece ? "已经是最高等级"
                                     : Price(role, first.material, first.price));
    // Shown when something could be bought but the bag can't pay for it, so not at the end of the
    // track.
    view.At("Lacks").Show((step || !piece) && !exchanges && !advances);
    Show(card.name, exchanges);
    Show(card.name + "LV", advances);
}

void AccessoryCards::FillMagicWeapon(const Player& role) {
    Object& card = At("MagicWeaponCard");
    accessories::StarStep step = accessories::NextStars(role);
    std::string lock = accessories::MagicWeaponRefusal(role), orbs;
    // Sets the orbs out in two rows of two. It shows `mustHold`, not the price, because that is
    // the amount HoldsOrbs tests.
    for (std::size_t i = 0; i < accessories::Orbs.size(); i++)
        orbs += (i == 0 ? "" : i % 2 ? "  " : "\n") + Price(role, accessories::Orbs[i], step.mustHold);
    bool advances = lock.empty() && accessories::HoldsOrbs(role, step);

    ShowPiece(card, role.equipmentlist[Equipment::MagicWeapon].get(), Equipment::MagicWeapon);
    card.At("Level").SetText("法宝 " + numbers::Text(static_cast<int>(role.artifact)) + "星" +
                             (step.stars > 1 ? " › 连升" + numbers::Text(step.stars) + "星" : ""));
    // A refusal takes the place of the prices. It also hides both the button and "Lacks", since
    // more orbs wouldn't help.
    card.At("Price").SetText(lock.empty() ? orbs : lock);
    card.At("Lacks").Show(lock.empty() && !advances);
    Show("MagicWeaponLV", advances);
}
