/*
 * Leads from the event tab to the gem merchant's shop and to the one-key blessing. Fill refreshes
 * the gem points and shows the blessing's button only while it is offered.
 */
#include "equipment/EquipmentOffers.h"
#include "equipment/Blessing.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"

namespace {
const Registered<EquipmentOffers> registered{"EquipmentOffers"};
}

void EquipmentOffers::Start() {
    OnClick("GemStoneMan", [] { OnCanvas("Other/Event/ShopManStone").Show(); });
    OnClick("QuickOrgan", AskForQuickOrgan);
}

void EquipmentOffers::Fill() {
    SetText("GemStoneMan/Note",
            "用宝石积分换六级以上的宝石，现有" + ConvertNum2(Player::current->log->GemstoneScore()) + "积分");
    Show("QuickOrgan", IsQuickOrganOffered());
}
