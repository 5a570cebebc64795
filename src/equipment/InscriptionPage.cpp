/*
 * Shows a piece's inscription, what one more level would bring and what it costs, and buys that
 * level on a click. After a success, Step goes back to the details and opens the page again, so
 * Begin draws everything for the new level.
 */
#include "equipment/InscriptionPage.h"
#include "engine/Numbers.h"
#include "inventory/ItemSlot.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "progression/Looks.h"

namespace {
const Registered<InscriptionPage> registered{"InscriptionPage"};
}

void InscriptionPage::Start() {
    OnClick("Sure", [this] { Step(); });
}

void InscriptionPage::Begin() {
    ShowInSlot(At("Cell"), *piece);
    SetText("Equipment", "需要刻铭的装备:" + GetQualityColor(*piece));
    SetText("Level", "刻铭 " + numbers::Text(piece->inscription) + "/" + numbers::Text(piece->inscriptionMax));
    // The fill is a fraction, such as 0.3 for 3 of 10. InscriptionRefusal turns down a piece that
    // has reached inscriptionMax, so a page that opens has levels left.
    At("Level").SetFill(piece->inscription / static_cast<float>(piece->inscriptionMax));

    // The gain is shown from a raised copy; the worn piece changes in Inscribe alone.
    Equipment raised = *piece;
    raised.inscription++;
    ShowGain(raised);
    ShowPrice();
}

void InscriptionPage::ShowPrice() {
    const Player& role = *Player::current;
    float gold = InscriptionGold(*piece);
    SetText("Prop", "强化该装备需要:刻铭符*" + numbers::Text(InscriptionCharms(*piece)));
    SetText("Charms", OwnedOfNeeded(Held(InscriptionCharm), InscriptionCharms(*piece)));
    SetText("Cose", "需要花费:" + ConvertNum2(gold));
    SetText("HaveGold", "拥有金币:" + GreenOrRed(ConvertNum2(role.Gold()), role.Gold() >= gold));
}

void InscriptionPage::Step() {
    if (!Inscribe(*piece))
        return;
    // At the last level the page refuses to open, so the details stay.
    BackToDetails();
    Open(piece);
}
