/*
 * Shows the altar where the player offers ingots or gold, and plays a roll of digits after each
 * offering. A press runs Luck: MakeOffering settles and saves, the derived page's Roll plays, then
 * the words are shown and the page is filled again. Fill reads the player's next tier and purse
 * afresh, so no progress is tracked here. The two derived pages differ in their offering and in
 * how the number rolls.
 */
#include "activities/Offerings.h"
#include "engine/Clock.h"
#include "engine/Component.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/Brief.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"

namespace {
constexpr int Digits = 9;
constexpr double FlickerSeconds = 0.05; // seconds for each of the rolling numbers

// The page with the altar of the god of wealth. A press settles the offering at once; the roll that follows is only for
// show.
class OfferingPage : public Component {
public:
    void Start() override {
        OnClick("Luck", [this] { Run(Luck()); });
    }
    void Shown() override { Fill(); }

protected:
    explicit OfferingPage(const Offering& offering) : offering(offering) {}

    virtual void Fill();
    virtual Task Roll(double returned) = 0;
    // Calls `show` with ever-changing random digits for that many seconds.
    Task Spin(double seconds, std::function<void(const std::string&)> show);

    const Offering& offering;

private:
    Task Luck();
    void ShowTier(Object& row, int tier, int next);
};

void OfferingPage::Fill() {
    const Player& role = *Player::current;
    std::string coin(NameOf(offering.currency));
    auto next = NextTier(role, offering);
    SetText("Text", next ? "投入<color=red>" + AmountText(offering, StakeOf(offering, *next)) + "</color>" + coin
                         : "已获得所有奖励");
    SetText("Purse", "现有" + coin + " " + ConvertNum2(Balance(role, offering.currency)));
    // With no tier left, next counts as 10, so that all nine rows fall below it and show as made.
    for (int tier = 1; tier <= Offering::Tiers; tier++)
        ShowTier(At("Tier" + numbers::Text(tier)), tier, next.value_or(Offering::Tiers + 1));
    At("Luck").SetInteractable(true);
}

void OfferingPage::ShowTier(Object& row, int tier, int next) {
    double stake = StakeOf(offering, tier);
    row.At("Stake").SetText(offering.currency == Currency::Gold ? BriefText(stake) : AmountText(offering, stake));
    row.At("Most").SetText(tier < next ? "已供奉" : "最高可得 " + BriefText(HighestReturn(offering, tier)));
    row.SetAlpha(tier < next ? 0.5F : 1);
    Layouter::SetStyles(row, tier == next ? "place chosen" : "place");
}

Task OfferingPage::Luck() {
    auto returned = MakeOffering(*Player::current, offering);
    if (!returned)
        co_return;
    // Off while the digits roll, so that another press can't settle a second offering meanwhile;
    // Fill turns it on again.
    At("Luck").SetInteractable(false);
    co_await Roll(returned->amount);
    Game().ShowTip(returned->words);
    Fill();
}

Task OfferingPage::Spin(double seconds, std::function<void(const std::string&)> show) {
    for (double end = Clock::Real() + seconds; Clock::Real() < end;) {
        // The number has nine digits, as many as there are wheels, so that GodReach can cut it at
        // any place.
        show(numbers::Text(Random::Whole(100'000'000, 999'999'998)));
        co_await RealSeconds(FlickerSeconds);
    }
}

// The altar for ingots: nine wheels that come to rest one by one.
class GodReach : public OfferingPage {
public:
    GodReach() : OfferingPage(IngotOffering) {}
    void Shown() override {
        OfferingPage::Shown();
        ShowDigits(result);
    }

private:
    Task Roll(double returned) override {
        result = numbers::WholeText(returned);
        // Leading zeros fill the nine wheels: 19832 becomes 000019832. The return must fit in nine
        // digits; the largest, 128888888 times 1.12, is about 144 million.
        result.insert(0, Digits - result.size(), '0');
        // Takes about 1 + 9 * 0.5 = 5.5 seconds. With two wheels at rest, two digits come from the
        // result and seven from the random number; the last pass shows the result alone.
        for (int resting = 0; resting <= Digits; resting++)
            co_await Spin(resting == 0 ? 1 : 0.5, [this, resting](const std::string& digits) {
                ShowDigits(result.substr(0, resting) + digits.substr(resting));
            });
    }
    void ShowDigits(const std::string& digits) {
        for (int place = 0; place < Digits; place++)
            SetText("NumList/Text" + numbers::Text(place), digits.substr(place, 1));
    }

    // Kept after the roll, so that showing the page again brings back the last return; zeros until
    // the first.
    std::string result = std::string(Digits, '0');
};

// The altar for gold: one number that flickers.
class GoldLucky : public OfferingPage {
public:
    GoldLucky() : OfferingPage(GoldOffering) {}

private:
    void Fill() override {
        // Runs after the roll too, so that the next tier's highest return replaces the last
        // flickered digits.
        OfferingPage::Fill();
        auto next = NextTier(*Player::current, offering);
        SetText("NumText",
                next ? "<color=#00ff00><size=30>最高可得</size></color>" + ConvertNum2(HighestReturn(offering, *next))
                     : "功德圆满");
    }
    Task Roll(double) override {
        return Spin(1.21, [this](const std::string& digits) { SetText("NumText", digits); });
    }
};

const Registered<GodReach> ingots{"GodReach"};
const Registered<GoldLucky> gold{"GoldLucky"};
}
