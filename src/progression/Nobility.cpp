/*
 * Shows one currency's rank, progress and table of ranks, with a tab for each currency. Start
 * wires the buttons once; from then on OpenNow does the drawing, for a press on a tab as well as
 * for a refill, and remembers the currency in `shown`. Investing is left to the functions of the
 * nobility namespace, which the page only reads from otherwise.
 */
#include "progression/Nobility.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Brief.h"
#include "progression/Looks.h"

using nobility::Track;

namespace {
// Ties a currency to the names of its tab and its invest button, so wiring and drawing run over
// the same table.
struct Buttons {
    Track track;
    const char *tab, *invest;
};
constexpr Buttons Tracks[] = {{Track::Gold, "Gold", "ExChange (1)"},
                              {Track::Ingots, "Ingots", "ExChange"},
                              {Track::MagicCoins, "MagicCoins", "ExChange (2)"}};

const Registered<Nobility> registered{"Nobility"};

// Brings gold back to single coins before shortening it: rank 1 has the threshold 1000, which is
// written as 1e19.
std::string ThresholdText(Track track, int rank) {
    constexpr double GoldUnit = 1e16; // its thresholds are counted in 京
    return BriefText(Threshold(track, rank) * (track == Track::Gold ? GoldUnit : 1));
}

std::string Bonus(float share) {
    return "+" + numbers::Fixed(share * 100, 0) + "%";
}
}

void Nobility::Start() {
    for (const Buttons& buttons : Tracks) {
        OnClick(buttons.tab, [this, track = buttons.track] { OpenNow(track); });
        OnClick(buttons.invest, [track = buttons.track] { nobility::AskToInvest(*Player::current, track); });
    }
}

// Can be called again for the same currency, as Fill does to bring the page up to date.
void Nobility::OpenNow(Track track) {
    // Set before ListRanks runs, which takes the currency of the thresholds from here.
    shown = track;
    const Player& role = *Player::current;
    for (const Buttons& buttons : Tracks) {
        SetText(buttons.tab, std::string(NameOf(buttons.track)) + " · " +
                                 std::string(nobility::GetNobilityNick(RankOf(role, buttons.track))));
        SetChosen(At(buttons.tab), buttons.track == track);
        // Only the invest button of the open currency is visible, so a press can't give away
        // another one.
        Show(buttons.invest, buttons.track == track);
    }

    int rank = RankOf(role, track);
    std::string name(nobility::GetNobilityNick(rank)), currency(NameOf(track));
    auto [attributes, stones] = nobility::SharesOf(rank);
    At("Seal").SetSprite("Brush/" + FirstCharacter(name));
    SetText("Text (4)", "<size=38>" + name + "【" + currency + "】</size>\n攻防血 " + Bonus(attributes) +
                            "\n灵石获得 " + Bonus(stones));
    auto [made, span] = ProgressOf(role, track);
    // The amount made can be larger than the span, for example at the highest rank, so the bar is
    // capped at full.
    At("Exp/Image").SetFill(numbers::ToFloat(std::min(made / span, 1.0)));
    SetText("Exp/Text", AmountText(track, made) + "/" + AmountText(track, span));
    SetText("Means",
            "现有" + currency + " <color=gold>" + BriefText(std::max(InvestableAmount(role, track), 0.0)) + "</color>");
    ListRanks(rank);
}

// Starts at 1, so the rank of those who have given too little has no row. Only the reached rank is
// marked as chosen, while the names up to and including it are green; with rank 0 neither happens.
void Nobility::ListRanks(int reached) {
    for (int rank = 1; rank <= nobility::HighestRank; rank++) {
        Object& row = At("Rank" + numbers::Text(rank));
        auto [attributes, stones] = nobility::SharesOf(rank);
        SetChosen(row, rank == reached);
        row.At("Name").SetText(rank <= reached ? GreenOrRed(std::string(nobility::GetNobilityNick(rank)), true)
                                               : std::string(nobility::GetNobilityNick(rank)));
        row.At("Threshold").SetText(ThresholdText(shown, rank));
        row.At("Attributes").SetText(Bonus(attributes));
        row.At("Stones").SetText(Bonus(stones));
    }
}
