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
    OnClick("Use", [this] { CloseIf(UseEquipment(Mine(), curE)); });
    OnClick("ResetLV", [this] { CloseIf(Reforge(Mine(), curE)); });
    OnClick("Sell", [this] { AskToSell(); });
    OnClick("Lock", [this] { Lock(); });
    OnClick("UpStar", [this] { AskForStar(); });
    OnClick("Strong", [this] { Strengthen(); });
    OnClick("Gem", [this] { SetGems(); });
}

void PieceDetail::Open(Piece piece) {
    slot = SlotOf(*piece).value();
    curE = std::move(piece);
    node.Show();
}

void PieceDetail::Hidden() {
    Hide("EnhanceEquipment");
    Hide("GemPanel");
}

void PieceDetail::Fill() {
    bool worn = Mine().pc.equipList[slot] == curE;
    DrawCell(At("Cell"), LookOf(*curE));
    SetText("Content", ShowEquipment(Mine(), *curE));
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

void PieceDetail::Lock() {
    curE->lockItem = !curE->lockItem;
    Mine().Settle();
}

void PieceDetail::AskToSell() {
    Mine().world.Confirm("确定出售此装备吗？", [this, piece = curE] { CloseIf(SellEquipment(Mine(), piece)); });
}

void PieceDetail::AskForStar() {
    if (Mine().Refuses(StarRefusal(Mine(), curE)))
        return;
    int cost = StarCost(*curE);
    Mine().world.Confirm("是否消耗 " + Text(cost) +
                             " 颗升星石提升装备星级，更换装备后，星级不会继承，也不会返还材料\n" +
                             Needs(ids::StarStone, cost),
                         [this, piece = curE] { CloseIf(UpStar(Mine(), piece)); });
}

void PieceDetail::Strengthen() {
    if (Mine().pc.level < EnhanceLevel)
        return Mine().world.ShowTip(TooYoungToEnhance);
    if (Mine().pc.strongList[slot] >= MostEnhanced)
        return Mine().world.ShowToast(Red(FullyEnhanced));
    Show("EnhanceEquipment");
}

void PieceDetail::SetGems() {
    if (Mine().pc.level < HoleLevel(1))
        return Mine().world.ShowTip("15级开启宝石功能");
    Show("GemPanel");
}

}
