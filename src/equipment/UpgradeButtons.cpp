/*
 * Connects the buttons under a worn piece's details with the work they start. Three of them open
 * an UpgradePage, the others call a function directly, and each asks ItemDetail for the shown
 * piece at the moment of the click.
 */
#include "equipment/UpgradeButtons.h"
#include "equipment/Blessing.h"
#include "equipment/UpgradePage.h"
#include "inventory/ItemDetail.h"

namespace {
const Registered<UpgradeButtons> registered{"UpgradeButtons"};

Piece ShownPiece() {
    return ItemDetail::instance->ShownPiece();
}
}

void UpgradeButtons::Start() {
    for (std::string work : {"Intensify", "Inlay", "Inscription"})
        OnClick(work,
                [work] { ItemDetail::instance->node.At(work + "Equipment").Get<UpgradePage>()->Open(ShownPiece()); });
    // Asking inside the handler matters: a piece fetched in Start would be outdated once the
    // details show another.
    OnClick("Organ", [] { UpgradeE(ShownPiece()); });
    OnClick("Awaken", [] { Awaken(ShownPiece()); });
    OnClick("Enchanting", [] { Enchanting(ShownPiece()); });
}

// Refreshes the details, since a blessing changes the piece while they show it.
void UpgradeButtons::Fill() {
    ItemDetail::instance->RefreshWornPiece();
}
