// The festival's two pages of reward cards, in the recharge activity and in the guild's hall.
#include "engine/Numbers.h"
#include "guild/GangPage.h"
#include "guild/PowerRewards.h"
#include "model/Player.h"
#include "shell/Pages.h"
#include "shop/RewardCards.h"

namespace {
// Describes a row of reward steps as data: the role's field that holds the power, and the
// functions that list, judge and claim the steps. PowerPage is written once and takes one of these
// as its template argument.
struct Ladder {
    const char* title;
    int MMOrpg::*power;
    std::span<const PowerStep> (*steps)();
    CardState (*state)(const Player&, const PowerStep&);
    void (*claim)(Player&, const PowerStep&);
};
// Template arguments by reference need objects with static storage, so these can't become locals.
constexpr Ladder Daily{"今日威力达到", &MMOrpg::GWL1, DailyPowerSteps, DailyCardState, RegisterGangActive_Day};
constexpr Ladder Monthly{"本月威力超过", &MMOrpg::AGWL1, MonthlyPowerSteps, MonthlyCardState,
                         RegisterGangActive_LongDay};

template <const Ladder& ladder>
class PowerPage : public Component {
public:
    void Start() override {
        // The handler keeps a reference to its step, which holds because the steps lie in static
        // arrays. Cards count from 1, starting with Node1.
        for (int place = 0; const PowerStep& step : ladder.steps())
            Card(++place).OnClick([this, &step] {
                ladder.claim(*Player::current, step);
                // Paints all cards again, since claiming one daily step closes the others as well.
                Shown();
            });
    }

    void Shown() override {
        const Player& role = *Player::current;
        for (int place = 0; const PowerStep& step : ladder.steps()) {
            std::string goal = numbers::Text(step.power);
            // An expired step has no rewards. It is drawn as taken without asking for its state,
            // and labelled 已过期. A locked one shows progress, such as 150/200.
            CardState state = step.rewards.empty() ? CardState::Taken : ladder.state(role, step);
            ShowRewardCard(Card(++place), ladder.title + goal, step.rewards, state,
                           step.rewards.empty()        ? "已过期"
                           : state == CardState::Taken ? "已领取"
                           : state == CardState::Open  ? "领取"
                                                       : numbers::Text((*role.mo).*ladder.power) + "/" + goal);
        }
    }

private:
    Object& Card(int place) { return At("Node" + numbers::Text(place)); }
};

class GangFestival : public GangPage {
public:
    void Start() override {
        WirePages(At("Tabs"), [this](const std::string& page) { ShowOneOf(node, At("Tabs"), page); });
    }
    // Nothing here depends on the guild, as the cards are painted by the pages themselves.
    void Fill(const Gang&) override {}
};

const Registered<PowerPage<Daily>> daily{"DailyPower"};
const Registered<PowerPage<Monthly>> monthly{"MonthlyPower"};
const Registered<GangFestival> festival{"GangFestival"};
}
