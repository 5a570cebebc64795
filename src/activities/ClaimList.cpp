#include "activities/ClaimList.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr int Cards = 12;

const Registered<ClaimList> registered{"ClaimList"};

void ShowClaim(Object& card, const Claim& claim) {
    if (Taken(*Player::current, claim))
        ShowRewardCard(card, claim.title, claim.rewards, Offer::Taken, "已领取");
    else if (claim.refusal.empty())
        ShowRewardCard(card, claim.title, claim.rewards, Offer::Open, "领取");
    else
        ShowRewardCard(card, claim.title, claim.rewards, Offer::Locked, claim.lack);
}
}

void ClaimList::Open(std::function<ClaimPage()> offers) {
    current = std::move(offers);
    ClaimPage page = current();
    Fill(page);
    node.Show();
    node.GetBelow<ScrollView>()->ScrollTo(0);
    if (page.claims.empty())
        Game().ShowTip(page.allTaken);
}

void ClaimList::Fill(const ClaimPage& page) {
    SetText("Standing", page.standing);
    SetText("Empty/Text", page.allTaken);
    Show("Empty", page.claims.empty());
    for (int place = 0; place < Cards; place++) {
        Object& card = At("Node" + numbers::Text(place + 1));
        card.Show(place < std::ssize(page.claims));
        if (!card.Shown())
            continue;
        const Claim& claim = page.claims[place];
        ShowClaim(card, claim);
        card.Get<Button>()->onClick.Set([this, key = claim.key] { Take(key); });
    }
}

void ClaimList::Take(const std::string& key) {
    std::vector<Claim> claims = current().claims;
    auto claim = std::ranges::find(claims, key, &Claim::key);
    if (claim != claims.end() && AddActiveProp(*Player::current, *claim))
        Fill(current());
}
