/*
 * Carries what the pages for work on a worn piece have in common: opening, returning to the
 * details and previewing a gain. Open keeps the piece, lets the derived page fill itself through
 * Begin and then shows it in place of the details.
 */
#include "equipment/UpgradePage.h"
#include "equipment/Intensify.h"
#include "inventory/ItemDetail.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "shell/Facts.h"
#include <cmath>

namespace {
struct Value {
    const char* name;
    float BaseItem::*base;
    float BaseItem::*intensified;
};
constexpr Value Values[] = {{"基础攻击", &BaseItem::baseAttack, &BaseItem::intensifyAttack},
                            {"基础命中", &BaseItem::baseHitrate, &BaseItem::intensifyHitrate},
                            {"基础闪避", &BaseItem::baseDodge, &BaseItem::intensifyDodge},
                            {"基础防御", &BaseItem::baseDefence, &BaseItem::intensifyDefence},
                            {"基础生命", &BaseItem::baseHp, &BaseItem::intensifyHp}};
}

void UpgradePage::Created() {
    OnClick("Return", [this] { BackToDetails(); });
}

void UpgradePage::Open(Piece shown) {
    if (std::string refusal = Refusal(*shown); !refusal.empty())
        return Game().ShowRollTip(refusal);
    // Begin reads the stored piece, so this must come first. A refused piece never gets here and
    // leaves the old one in place.
    piece = std::move(shown);
    Begin();
    ItemDetail::instance->ShowOnly(node);
}

void UpgradePage::BackToDetails() {
    ItemDetail::instance->ShowEquipment(piece, ItemState::OnBody);
}

void UpgradePage::ShowGain(Equipment raised) {
    // Recalculates the values of the copy from its levels; the worn piece stays as it is.
    ApplyIntensify(raised);
    Facts facts;
    for (const Value& value : Values) {
        float now = *piece.*value.intensified, then = raised.*value.intensified;
        // Values the piece has no base for are left out.
        if (*piece.*value.base > 0)
            facts.push_back(
                {value.name, ConvertNum3(std::trunc(now)) +
                                 (then == now ? "" : " → " + GreenOrRed(ConvertNum3(std::trunc(then)), then > now))});
    }
    ShowFacts(At("Gain"), facts);
}
