/*
 * Turns currency into noble ranks. Invest takes what the role holds through one of the Give
 * functions, which add it to a lifetime total, and LevelUp then finds the rank from that total
 * alone. Gold totals and thresholds are in units of 1e16, while a role's purse is counted in
 * single coins, so the two must not be mixed. TermsOf holds what differs between the currencies,
 * and AskToInvest is the step with the player's confirmation.
 */
#include "progression/NobleRanks.h"
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>

namespace nobility {
namespace {

constexpr double Jing = 1e16;

constexpr std::string_view Names[HighestRank + 1] = {"平民", "男爵", "子爵", "伯爵", "候爵", "公爵",
                                                     "王爵", "皇爵", "帝爵", "神王", "神皇", "神帝"};

// What the total given must exceed, by rank. The totals of ingots and magic coins are floats, and so are their
// thresholds.
constexpr int GoldThresholds[] = {0,       1'000,     6'000,     16'000,     66'000,     166'000,
                                  666'000, 1'666'000, 6'666'000, 16'666'000, 66'666'000, 166'666'000};
// Ingots share the table of gold through this rate: rank 1 needs 1000 * 1e7 = 1e10 ingots.
constexpr double IngotsPerJing = 1e7; // this many ingots earn the same rank as 1京 of gold
constexpr float CoinThresholds[] = {0, 1e6f, 1e8f, 1e10f, 1e12f, 1e14f, 1e15f, 1e16f, 1e17f, 1e18f, 1e19f, 1e20f};

// `least` is in the unit of InvestableAmount, so single coins for gold, whereas `lastSpan` is in
// the unit of Threshold.
struct Terms {
    std::string_view name;
    int XianJieAtt::*rank;
    double least;
    const char* leastInWords;
    const char* besides;
    double lastSpan;
};

const Terms& TermsOf(Track track) {
    static constexpr Terms terms[] = {
        {"金币", &XianJieAtt::goldIndex, Jing, "1京", "", 999'999'999},
        {"元宝", &XianJieAtt::ybIndex, 1e8, "1亿", "（包括背包中的元宝票）", 999'999'999e8},
        {"魔币", &XianJieAtt::mbIndex, 1e6, "100万", "", 1e22},
    };
    // The enum starts at 1, hence the subtraction. The rows must stay in the order of the enum.
    return terms[static_cast<int>(track) - 1];
}

double Total(const Player& role, Track track) {
    return track == Track::Gold     ? static_cast<double>(role.xo->AllGold)
           : track == Track::Ingots ? role.xo->AllYB
                                    : role.xo->AllMB;
}

// These functions take all that the role can give of one currency, add it to the total and return how much it was.
std::string GiveGold(Player& role) {
    // Only whole units are given and the rest stays with the role: 2.5e16 gold gives 2 and keeps
    // 0.5e16.
    double kept = std::fmod(role.Gold(), Jing), given = std::round((role.Gold() - kept) / Jing);
    role.SetGold(kept);
    numbers::AddSaturating(role.xo->AllGold, given);
    return ConvertNum3_ALL(given) + "京";
}

std::string GiveIngots(Player& role) {
    // The amount is read before the balance is set to zero.
    double given = role.bag.TakeAllYB() + role.yB();
    role.SetyB(0);
    role.xo->AllYB = numbers::ToFloat(role.xo->AllYB + given);
    return ConvertNum3_ALL(given);
}

std::string GiveCoins(Player& role) {
    double given = role.kkb();
    role.Setkkb(0);
    role.xo->AllMB = numbers::ToFloat(role.xo->AllMB + given);
    return ConvertNum3_ALL(given);
}

// Searches from the top down, so one large gift can pass several ranks. The threshold itself isn't
// enough: a gold total of 1000 stays at rank 0, and 1001 reaches rank 1.
void LevelUp(Player& role, Track track) {
    double total = Total(role, track);
    int rank = HighestRank;
    while (rank > 0 && total <= Threshold(track, rank))
        rank--;
    XianJieAtt& state = *role.xo;
    state.*TermsOf(track).rank = rank;
    // Has to leave here, because the next line reads the threshold one rank lower, which rank 0
    // doesn't have.
    if (rank == 0)
        return;
    double beyond = total - Threshold(track, rank - 1);
    if (track == Track::Gold)
        state.CuGold = numbers::ToInt(beyond);
    else
        (track == Track::Ingots ? state.CuYB : state.CuMB) = numbers::ToFloat(beyond);
}

}

std::string_view NameOf(Track track) {
    return TermsOf(track).name;
}

std::string_view GetNobilityNick(int rank) {
    return Names[rank];
}

int RankOf(const Player& role, Track track) {
    int rank = (*role.xo).*TermsOf(track).rank;
    // A stored rank outside the table counts as 0, which keeps the lookups by rank within their
    // arrays.
    return rank >= 0 && rank <= HighestRank ? rank : 0;
}

// The rank must be between 0 and HighestRank; it isn't checked.
double Threshold(Track track, int rank) {
    if (track == Track::Gold)
        return GoldThresholds[rank];
    // Rounded to float like the stored total, so that a total equal to the threshold isn't taken
    // for more because of rounding.
    return track == Track::Ingots ? numbers::ToFloat(GoldThresholds[rank] * IngotsPerJing) : CoinThresholds[rank];
}

std::string AmountText(Track track, double amount) {
    return (track == Track::Gold ? numbers::Fixed(amount, 0) + "京" : ConvertNum3_ALL(amount)) +
           std::string(NameOf(track));
}

// The bar of the magic coins is different: it is as long as the next threshold, not as the distance to it, and starts
// at the sum of all thresholds below.
Progress ProgressOf(const Player& role, Track track) {
    int rank = RankOf(role, track);
    double start = Threshold(track, rank), span = TermsOf(track).lastSpan;
    // The highest rank has no next threshold, so it keeps the fixed span. Gold at rank 1 with a
    // total of 3500 has made 3500 - 1000 = 2500 of 6000 - 1000 = 5000, half the bar.
    if (rank < HighestRank)
        span = Threshold(track, rank + 1) - (track == Track::MagicCoins ? 0 : start);
    // At rank 3 the start is 1e10 + 1e6 + 1e8, which is above the rank's own threshold.
    if (track == Track::MagicCoins)
        for (int below = 1; below < rank; below++)
            start += Threshold(track, below);
    // A coin total that has just earned its rank can lie below that start, so it is held at 0.
    return {std::max(Total(role, track) - start, 0.0), span};
}

double InvestableAmount(const Player& role, Track track) {
    return track == Track::Gold ? role.Gold() : track == Track::Ingots ? role.yB() + role.bag.GetAllYB() : role.kkb();
}

void AskToInvest(Player& role, Track track) {
    const Terms& terms = TermsOf(track);
    std::string name(terms.name);
    // For gold the least is exactly one unit, so GiveGold always has at least one to take.
    if (InvestableAmount(role, track) < terms.least)
        return Game().ShowTipALL("最少需要投入" + (terms.leastInWords + name) + "\n进度满之后将会自动升级");
    Game().Confirm("是否升级爵位【" + name + "】\n点击确定后会将身上[所有的" + name + "]投入" + terms.besides,
                   [&role, track] { Invest(role, track); });
}

void Invest(Player& role, Track track) {
    // Checked again, since the role may have spent some while the question was open.
    if (InvestableAmount(role, track) < TermsOf(track).least)
        return;
    std::string given = track == Track::Gold     ? GiveGold(role)
                        : track == Track::Ingots ? GiveIngots(role)
                                                 : GiveCoins(role);
    // Must follow the giving, as it reads the new total.
    LevelUp(role, track);
    Game().ShowTipALL("消耗" + std::string(NameOf(track)) + given);
    Game().UpdateTopUI(true, true);
    Game().SaveGame(false);
}

}
