/*
 * Shows the holes of the slot in which the piece is worn, and lets the player fill or empty them.
 * Begin draws the holes and hides the list of gems; the Sure button goes through OfferGems, which
 * opens the list if a hole is free and a gem fits, and ShowGems fills one page of it. The changes
 * themselves are left to InlayGem, TakeOutGem and TakeOutGems, which explain a refusal to the
 * player, so the page adds a message just for gems taken out.
 */
#include "equipment/InlayPage.h"
#include "engine/Numbers.h"
#include "inventory/ItemSlot.h"
#include "model/Brief.h"
#include "model/Gems.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "shell/PagedList.h"
#include <algorithm>

namespace {
constexpr auto WhatFits =
    "攻击性的装备可以镶嵌攻击性的宝石，防御性的装备可以镶嵌防御性的宝石,特殊装备可以镶嵌任何类型的宝石";

const Registered<InlayPage> registered{"InlayPage"};

// Holes count from 0 in the code but from 1 on the page, so hole 0 is Hole1.
std::string HolePath(int hole) {
    return "Hole" + numbers::Text(hole + 1);
}
}

void InlayPage::Start() {
    // The handlers read piece and page at the click, so one setup serves whatever piece is shown
    // later.
    OnClick("Sure", [this] { OfferGems(); });
    OnClick("SelectGem/Up", [this] { ShowGems(page - 1); });
    OnClick("SelectGem/Down", [this] { ShowGems(page + 1); });
    OnClick("Remove", [this] { Removed(TakeOutGems(piece->WornAt()), "宝石已经全部摘除并放入背包中"); });
    for (int hole = 0; hole < HolesPerSlot; hole++)
        OnClick(HolePath(hole) + "/Button",
                [this, hole] { Removed(TakeOutGem(piece->WornAt(), hole), "宝石已经摘除并放入背包中"); });
}

void InlayPage::Begin() {
    SetText("Name", "目标装备:" + GetQualityColor(*piece));
    SetText("Introduce", WhatFits + GetQualityColor(*piece));
    Hide("SelectGem");
    UpdateHole();
}

void InlayPage::UpdateHole() {
    auto gems = Player::current->HoleList(piece->WornAt());
    for (int i = 0; i < HolesPerSlot; i++) {
        Object& hole = At(HolePath(i));
        const Item& gem = gems[i];
        hole.SetText("孔" + numbers::Text(i + 1) + ":" + (gem.use ? GetQualityColor(gem) : "空"));
        hole.At("Button").Show(gem.use);
        if (gem.use)
            ShowInSlot(hole.At("Cell"), gem);
        else
            DrawEmptyCell(hole.At("Cell"), "孔");
    }
    At("Remove").SetInteractable(std::ranges::any_of(gems, &Item::use));
}

void InlayPage::OfferGems() {
    if (!HasFreeHole(piece->WornAt()))
        return Game().ShowRollTip("宝石已经放不下了");
    if (GemsThatFit(piece->WornAt()).empty())
        return Game().ShowRollTip("没有符合的宝石类型");
    Show("SelectGem");
    ShowGems(0);
}

void InlayPage::ShowGems(int wanted) {
    auto gems = GemsThatFit(piece->WornAt());
    page = wanted;
    ShowPageWithButtons(At("SelectGem"), "GemItem", static_cast<int>(gems.size()), page, [&](Object& offer, int entry) {
        const auto& gem = gems[entry];
        offer.SetText(GetQualityColor(*gem) + "*" + QuantityText(gem->Count()));
        // The handler keeps its own shared pointer to the stack, since the local list is gone by
        // the time of the click. After a refusal the list stays open for another choice.
        offer.SetOnClick([this, gem] {
            if (InlayGem(piece->WornAt(), *gem))
                BackToDetails();
        });
    });
}

// A failure may mean that the gems have already left the holes through another view, so the holes
// are drawn again.
void InlayPage::Removed(bool done, const char* tip) {
    if (!done)
        return UpdateHole();
    Game().ShowRollTip(tip);
    BackToDetails();
}
