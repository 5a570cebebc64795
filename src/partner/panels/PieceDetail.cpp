/*
 * Works on one piece at a time. Open remembers the piece and its slot, Fill draws it with the
 * buttons that suit a worn or an unworn one, and an action that succeeds closes the window.
 * Enhancing and gems have windows of their own inside this one. Open has to come before the window
 * is seen, as Fill reads curE.
 */
#include "partner/panels/PieceDetail.h"
#include "partner/Enhancement.h"
#include "partner/Gems.h"
#include "partner/PieceActions.h"
#include "partner/Pieces.h"
#include "partner/Words.h"

namespace partner {
namespace {
const Registered<PieceDetail> registered{"PieceDetail"};
}

void PieceDetail::Start() {
    OnClick("Use", [this] { CloseIf(UseEquipment(ThePartner(), curE)); });
    OnClick("ResetLV", [this] { CloseIf(Reforge(ThePartner(), curE)); });
    OnClick("Sell", [this] { AskToSell(); });
    OnClick("Lock", [this] { ToggleLock(); });
    OnClick("UpStar", [this] { AskForStar(); });
    OnClick("Strong", [this] { ShowEnhancement(); });
    OnClick("Gem", [this] { ShowGems(); });
}

void PieceDetail::Open(Piece piece) {
    // Found before the move below, which takes the piece out of the parameter.
    slot = SlotOf(*piece).value();
    curE = std::move(piece);
    node.Show();
}

// Otherwise the next piece would be opened with the last one's inner window still in front.
void PieceDetail::Hidden() {
    Hide("EnhanceEquipment");
    Hide("GemPanel");
}

void PieceDetail::Fill() {
    // Worn means that the slot holds this very piece; a bag piece with equal values doesn't count.
    bool worn = ThePartner().pc.equipList[slot] == curE;
    DrawCell(At("Cell"), LookOf(*curE));
    SetText("Content", ShowEquipment(ThePartner(), *curE));
    SetText("Lock", curE->lockItem ? "解锁" : "上锁");
    for (const char* button : {"Use", "Sell", "ResetLV"})
        Show(button, !worn);
    for (const char* button : {"Strong", "Gem"})
        Show(button, worn);
}

void PieceDetail::CloseIf(bool done) {
    if (done)
        node.Hide();
}

void PieceDetail::ToggleLock() {
    curE->lockItem = !curE->lockItem;
    ThePartner().RefreshAndSave();
}

void PieceDetail::AskToSell() {
    // The question keeps its own piece, so a late answer sells the one that was asked about even
    // if curE has changed. AskForStar does the same.
    ThePartner().world.Confirm("确定出售此装备吗？",
                               [this, piece = curE] { CloseIf(SellEquipment(ThePartner(), piece)); });
}

void PieceDetail::AskForStar() {
    if (ThePartner().Refuses(StarRefusal(ThePartner(), curE)))
        return;
    int cost = StarCost(*curE);
    ThePartner().world.Confirm("是否消耗 " + Text(cost) +
                                   " 颗升星石提升装备星级，更换装备后，星级不会继承，也不会返还材料\n" +
                                   HeldOfNeeded(ids::StarStone, cost),
                               [this, piece = curE] { CloseIf(UpStar(ThePartner(), piece)); });
}

void PieceDetail::ShowEnhancement() {
    if (ThePartner().pc.level < LevelToEnhance)
        return ThePartner().world.ShowTip(TooYoungToEnhance);
    // strongList goes by slot, so the level found here stays when another piece is put on.
    if (ThePartner().pc.strongList[slot] >= HighestEnhancement)
        return ThePartner().world.ShowToast(Red(FullyEnhanced));
    Show("EnhanceEquipment");
}

void PieceDetail::ShowGems() {
    if (ThePartner().pc.level < LevelForHole(1))
        return ThePartner().world.ShowTip("15级开启宝石功能");
    Show("GemPanel");
}

}
