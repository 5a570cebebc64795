/*
 * Shows the guild's buildings, lets a master raise the chosen one and lets members give gold to
 * the treasury. The pointer select names the chosen building, and Fill takes the texts, the price
 * and the visible buttons from it and the guild. A donation passes through DonateEvent, DonateSure
 * and GiftReduce in that order. Both deeds are decided again inside GangJoin::UpdateGang on a
 * fresh guild, so the checks made by the page only spare the role a useless attempt.
 */
#include "guild/GangDevelopment.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "guild/GangJoin.h"
#include "model/Brief.h"
#include "model/Calendar.h"
#include "model/NumberFormat.h"
#include "model/SharedLimits.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "shell/Facts.h"
#include <algorithm>

namespace {
const Registered<GangDevelopment> registered{"GangDevelopment"};

constexpr auto Amounts = "Donate/DonatePanel";

// Why the role can't raise the building, or "".
std::string Hint(const Building& building, const Gang& gang) {
    // The order picks the reason that is told: limits that gold can't lift come first, then the
    // lack of gold, then the role's rank. Only a master can get the empty text, and Fill enables
    // the upgrade button by it.
    if (building.IsAtHighestLevel(gang))
        return NoHigherLevel;
    if (building.IsAtGuildLevel(gang))
        return "已达帮会等级，先提升帮会";
    if (gang.gangGoldCurrent < building.UpgradeGold(gang))
        return "资金不足，靠捐献和打倒帮派BOSS积攒";
    if (GangJoin::IsMaster())
        return "";
    return gang.Master.empty() ? "资金已足，等待任命帮主" : "资金已足，等待帮主升级";
}
}

void GangDevelopment::Start() {
    // The handlers keep references to the elements, so Buildings() and DonationSteps() must return
    // lists that outlive this page.
    for (const Building& building : Buildings())
        OnClick(building.button, [this, &building] {
            select = &building;
            // The amounts belong to the treasury, so choosing a building folds them and brings its
            // picture and text back.
            ShowAmounts(false);
            Refill();
        });
    for (const DonationStep& step : DonationSteps())
        At(Amounts).At(step.button).OnClick([this, &step] { DonateSure(step); });
    OnClick("Upgrade", [this] { UpgradeEvent(); });
    OnClick("Donate", [this] { DonateEvent(); });
}

void GangDevelopment::Shown() {
    ShowAmounts(false);
}

void GangDevelopment::Fill(const Gang& gang) {
    for (const Building& building : Buildings()) {
        Object& button = At(building.button);
        button.At("Name").SetText(std::string(building.name) + " " + numbers::Text(building.LevelIn(gang)));
        SetChosen(button, &building == select);
    }
    UseText(gang);
    Show("Donate", select->IsTreasury() && IsElite(gang, Player::current->id));
    Show("Upgrade", GangJoin::IsMaster());
    bool possible = Hint(*select, gang).empty();
    At("Upgrade").SetInteractable(possible);
    Layouter::SetStyles(At("Upgrade"), possible ? "action main" : "main");
}

void GangDevelopment::UseText(const Gang& gang) {
    double price = select->UpgradeGold(gang);
    At("Figure").SetSprite(At(select->button).At("Mark").Get<Image>()->Sprite());
    SetText("Title", std::string(select->name));
    SetText("Text", select->Described(gang) + "\n升级需要:" + ConvertNum2(price) +
                        "金币\n帮会资金:" + ConvertNum2(gang.gangGoldCurrent) + "金币");
    // The bar measures the treasury against the price, not against gangGoldMax: 3 units of gold
    // for a price of 4 fill it to 0.75, and a surplus stops at 1.
    At("Bar").SetFill(std::clamp(numbers::ToFloat(gang.gangGoldCurrent / price), 0.f, 1.f));
    SetText("Hint", Hint(*select, gang));
}

// ---- upgrades

void GangDevelopment::UpgradeEvent() {
    if (!nogold)
        return LoginRole::instance->Run(UpgradeReduce(*select));
    Game().ShowRollTip("重启之后可再次进行升级操作");
    Game().SelectDownFuction("Fight");
}

Task GangDevelopment::UpgradeReduce(const Building& building) {
    auto written = co_await GangJoin::UpdateGang(
        [&](Gang& fresh) { return Upgrade(fresh, building, Player::current->id); },
        [&] { return Deed{.kind = Deed::Upgraded, .subject = std::string(building.button)}; });
    if (written.accepted) {
        Game().SaveGame(false); // the last save still holds the note of this deed
        Game().ShowRollTip("升级成功");
    }
    // Success ends here, as does a failure that came without a reason; only a stated refusal locks
    // the upgrades.
    if (written.refusal.empty())
        co_return;
    // This task is static and has no page at hand, so it looks the page up to set the flag that
    // UpgradeEvent checks.
    GangJoin::Instance->node.GetBelow<GangDevelopment>()->nogold = true;
    Game().ShowRollTip(written.refusal);
    if (written.refusal == TreasuryShort)
        Game().SelectDownFuction("Fight");
}

// ---- donations

void GangDevelopment::DonateEvent() {
    if (At(Amounts).IsShown())
        return ShowAmounts(false);
    const Player& role = *Player::current;
    const Gang& gang = *GangJoin::CurrentGang();
    if (Game().Refuses(DonateTodayRefusal(role)))
        return;
    Object& panel = At(Amounts);
    for (const DonationStep& step : DonationSteps()) {
        Donation donation = step.For(role);
        Object& button = panel.At(step.button);
        // A unit is one 兆, and 10'000 of them make one 京. The division drops the rest: 9'999 units
        // read 9999兆, while 25'000 read 2京.
        button.At("Text").SetText(donation.units < 10'000 ? numbers::Text(donation.units) + "兆"
                                                          : numbers::Text(donation.units / 10'000) + "京");
        button.At("Note").SetText(
            "帮贡+" + BriefText(std::min<double>(donation.Contribution(), shared_limits::MostContribution)));
        // A faded button still takes a press, and DonateSure then tells the reason.
        button.SetAlpha(step.Refusal(role).empty() && DonateRefusal(role, gang, donation).empty() ? 1 : 0.45f);
    }
    ShowFacts(panel.At("Facts"), {{"我的金币", ConvertNum2(role.Gold())},
                                  {"金库", ConvertNum2(gang.gangGoldCurrent) + "/" + ConvertNum2(gang.gangGoldMax)}});
    ShowAmounts(true);
}

// The amounts take the place of the building's picture and text.
void GangDevelopment::ShowAmounts(bool shown) {
    Show(Amounts, shown);
    for (const char* part : {"Figure", "Text"})
        Show(part, !shown);
}

void GangDevelopment::DonateSure(const DonationStep& step) {
    const Player& role = *Player::current;
    if (Game().Refuses(step.Refusal(role)))
        return;
    if (GangJoin::Instance->RestsAfterMidnight())
        return;
    // The refusals above leave the amounts open for another choice; from here on they are folded,
    // even if the donation is refused.
    ShowAmounts(false);
    Donation donation = step.For(role);
    if (Game().Refuses(DonateRefusal(role, *GangJoin::CurrentGang(), donation)))
        return;
    // The donation is copied into the answer, so the amount that is booked is the one the question
    // named, even if the role has changed since.
    Game().Confirm(
        "确定要把<color=orange>" + ConvertNum2(donation.Gold()) + "金币</color>放入帮会金库吗？",
        [donation] { LoginRole::instance->Run(GiftReduce(donation)); }, "捐献");
}

Task GangDevelopment::GiftReduce(Donation donation) {
    // The day's limit is checked here on the fresh guild. The deed needs only the units, since
    // gold and contribution both follow from them.
    auto written = co_await GangJoin::UpdateGang(
        [&](Gang& fresh) { return CreditDonation(fresh, *Player::current, donation, ServerTime()); },
        [&] { return Deed{.kind = Deed::Donated, .number = donation.units}; });
    if (!written.AcceptedOrTellWhy())
        co_return;
    GangJoin::Instance->CloseShop();
    // The gold leaves the role only after the guild has taken the donation, so a refusal costs
    // nothing.
    ReDuceGOld(*Player::current, donation);
}
