/*
 * Lays out claims on fifteen fixed cards and handles the presses. Open keeps the function that
 * supplies the page, deals a card number to each key, fills the cards and scrolls to the first
 * claim that is due. A press goes to Take, which claims and then fills the cards from a fresh
 * page, keeping the deal unless the page wants a new one.
 */
#include "activities/ClaimList.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Screen.h"
#include "model/World.h"
#include "shop/RewardCards.h"
#include <algorithm>

namespace {
constexpr int Cards = 15;

const Registered<ClaimList> registered{"ClaimList"};

std::string CardName(int card) {
    return "Node" + numbers::Text(card);
}

void ShowClaim(Object& card, const Claim& claim) {
    if (IsTaken(*Player::current, claim))
        ShowRewardCard(card, claim.title, claim.rewards, CardState::Taken, "已领取");
    else if (claim.refusal.empty())
        ShowRewardCard(card, claim.title, claim.rewards, CardState::Open, "领取");
    else
        ShowRewardCard(card, claim.title, claim.rewards, CardState::Locked, claim.lack);
    card.At("State").Show(!card.At("State").Text().empty());
}
}

void ClaimList::Open(std::function<ClaimPage()> offers) {
    current = std::move(offers);
    ClaimPage page = current();
    Deal(page);
    Fill(page);
    node.Show();
    ScrollToFirstDue(page);
    if (page.claims.empty())
        Game().ShowTip(page.allTaken);
}

void ClaimList::Deal(const ClaimPage& page) {
    cardOfKey.clear();
    int next = 1;
    // Fixed cards don't use up a number: claims with `card` 0, 5 and 0 get 1, 5 and 2.
    for (const Claim& claim : page.claims)
        cardOfKey[claim.key] = claim.card > 0 ? claim.card : next++;
}

void ClaimList::Fill(const ClaimPage& page) {
    SetText("Standing", page.standing);
    SetText("Empty/Text", page.allTaken);
    Show("Empty", page.claims.empty());
    for (int number = 1; number <= Cards; number++) {
        // A key that wasn't dealt gets 0 here, which is no card's number, so its claim stays
        // hidden until the next deal.
        const Claim* claim = FindIn(page.claims, number, [this](const Claim& one) { return cardOfKey[one.key]; });
        Object& card = At(CardName(number));
        card.Show(claim != nullptr);
        if (!claim)
            continue;
        ShowClaim(card, *claim);
        card.SetOnClick([this, key = claim->key] { Take(key); });
    }
}

void ClaimList::ScrollToFirstDue(const ClaimPage& page) {
    node.GetBelow<ScrollView>()->ScrollTo(0);
    auto due = std::ranges::find_if(page.claims, [](const Claim& claim) { return IsDue(*Player::current, claim); });
    if (due == page.claims.end())
        return;
    Screen::Arrange();
    Input::BringIntoView(At(CardName(cardOfKey[due->key])));
}

void ClaimList::Take(const std::string& key) {
    // Held in a variable because `claim` points into it. A key that is no longer among the fresh
    // claims is passed over.
    std::vector<Claim> claims = current().claims;
    if (const Claim* claim = FindIn(claims, key, &Claim::key))
        AddActiveProp(*Player::current, *claim);
    ClaimPage page = current();
    if (page.redealsAfterClaim)
        Deal(page);
    Fill(page);
}
