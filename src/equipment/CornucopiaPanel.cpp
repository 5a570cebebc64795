/*
 * Shows what the role owns of experience and gold beside the price of one fragment, and hands the
 * button's press to ExChangeEXPGOLD. Start wires that button; Fill takes a fresh offer and
 * rewrites the facts and the sentence about it.
 */
#include "equipment/CornucopiaPanel.h"
#include "equipment/Cornucopia.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "progression/Looks.h"
#include "shell/Facts.h"

namespace {
const Registered<CornucopiaPanel> registered{"CornucopiaPanel"};
}

void CornucopiaPanel::Start() {
    OnClick("ExChange", ExChangeEXPGOLD);
}

void CornucopiaPanel::Fill() {
    const Player& role = *Player::current;
    FragmentOffer offer = OfferFragments();
    ShowFacts(At("Facts"), {{"经验（现有/每片）", OwnedOfNeeded(role.Exp(), ExperiencePerFragment)},
                            {"金币（现有/每片）", OwnedOfNeeded(role.Gold(), GoldPerFragment)},
                            {"心法直升卷（一卷一片，留下一卷）",
                             ConvertNum2(Held(HeartScroll)) + (offer.keepsLocked ? " 已上锁" : "")},
                            {"现有神器の碎片", ConvertNum2(Held(ArtifactFragment))}});
    // The lock is tested first, so a closed cornucopia names its conditions even to a role that
    // could pay.
    SetText("Offer", !IsCornucopiaOpen() ? "399级并且9本心法全部达到8192级将开放聚宝盆"
                     : offer.bought < 1  ? "攒够经验和金币，就能换到神器の碎片"
                                         : "现在可换神器の碎片 " + ConvertNum2(offer.Fragments()) + " 片");
}
