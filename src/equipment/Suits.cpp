/*
 * Prices, raises, takes apart and swaps the suits of equipment pieces. A piece keeps its suit in
 * two fields, the grade `suit` from 0 to 3 and the kind `ad`. Raising passes MayRaiseSuit, then
 * SuitPrice and CanPay, and changes the piece only once the payment has settled; decomposing
 * likewise settles the refund before it resets the grade. Prices and refunds both start from
 * BaseAmounts, so a change there moves them together.
 */
#include "equipment/Suits.h"
#include "engine/Numbers.h"
#include "model/World.h"
#include <cmath>

namespace {
constexpr int MadeSource = 183, DecomposedSource = 192;
constexpr float FirstLevel = 100;
constexpr int TopSuit = 3;
constexpr auto GoldStone = "精金石", Tanzanite = "坦桑石", DemonStone = "大魔石";
constexpr int DemonStones = 3;
constexpr float SecondGrade = 1.23F, ThirdGrade = 1.5129F, RefundShare = 0.9F;

// Narrows the amount to float before multiplying, then cuts the product to a whole number: 138 *
// 0.23 gives 31.
double Part(double amount, float share) {
    return std::trunc(static_cast<float>(amount) * share);
}

// The amounts of the two common stones at the piece's level, from which the price of each grade is calculated.
struct BaseAmounts {
    double goldStones, tanzanite;

    explicit BaseAmounts(const Equipment& piece) {
        float growth = (std::trunc(piece.level) - FirstLevel) * 0.1F * 0.233F;
        // At level 150 the growth is 5 * 0.233 = 1.165, so 2.775 * 50 = 138.75 is cut to 138. At
        // level 100 the growth is 0 and the result 80.
        goldStones = std::trunc((growth + 1.61) * 50);
        tanzanite = Part(goldStones, 0.23F);
    }
};
}

std::string NameOf(SuitKind kind) {
    return kind == SuitKind::Attack ? "攻击套装" : "防御套装";
}

std::string SuitLabel(const Equipment& piece) {
    if (piece.suit == 0)
        return "";
    return "[Lv" + numbers::Text(numbers::ToInt(piece.level) / 10 * 10) + NameOf(static_cast<SuitKind>(piece.ad)) +
           "]" + numbers::Text(piece.suit) + "级";
}

std::string SuitRefusal(const Equipment& piece) {
    if (piece.level < FirstLevel)
        return "100级以上的装备才可以制作";
    return piece.suit >= TopSuit ? "已经是顶级套装了" : "";
}

Price SuitPrice(const Equipment& piece) {
    BaseAmounts base(piece);
    if (piece.suit == 0)
        return {{GoldStone, base.goldStones}};
    if (piece.suit == 1)
        return {{GoldStone, Part(base.goldStones, SecondGrade)}, {Tanzanite, base.tanzanite}};
    return {{GoldStone, Part(base.goldStones, ThirdGrade)},
            {Tanzanite, Part(base.tanzanite, SecondGrade)},
            {DemonStone, DemonStones}};
}

Price SuitRefund(const Equipment& piece) {
    BaseAmounts base(piece);
    // Counts first-grade amounts, not what each grade cost. At level 150 and grade 3 this gives
    // 138 * 3 * 0.9 = 372, 31 * 2 * 0.9 = 55 and 3 * 1 * 0.9 = 2.
    Price refund{{GoldStone, Part(base.goldStones * piece.suit, RefundShare)},
                 {Tanzanite, Part(base.tanzanite * (piece.suit - 1), RefundShare)},
                 {DemonStone, Part(DemonStones * (piece.suit - 2), RefundShare)}};
    // At grade 1 the second amount is 0 and the third negative, so they must go before a trade or
    // a message uses the list.
    std::erase_if(refund, [](const Charge& stones) { return stones.amount < 1; });
    return refund;
}

// Whether the piece can take the next step to such a suit. If not, tells the player why.
bool MayRaiseSuit(const Equipment& piece, SuitKind kind) {
    auto own = static_cast<SuitKind>(piece.ad);
    // The kind in `ad` counts only while the piece has a grade; without one it may start either
    // kind.
    if (piece.suit != 0 && own != kind)
        Game().ShowRollTip(NameOf(own) + "需要先分解才可以制作" + NameOf(kind));
    else if (std::string refusal = SuitRefusal(piece); !refusal.empty())
        Game().ShowTip(refusal);
    else
        return true;
    return false;
}

bool RaiseSuit(Equipment& piece, SuitKind kind) {
    if (!MayRaiseSuit(piece, kind))
        return false;
    // Must be read before the grade rises, because the price depends on the current grade.
    Price price = SuitPrice(piece);
    if (!CanPay(price)) {
        Game().ShowTip("制作此套装需要\n" + Listed(price, "\n") + Footnote(price));
        return false;
    }
    if (!Paying(price).Settle(MadeSource))
        return false;
    piece.suit++;
    piece.ad = static_cast<int>(kind);
    UpdateAndSaveWorn();
    Game().Stamp(SealKind::Success);
    Game().ShowTip("套装制作成功");
    return true;
}

bool DecomposeSuit(Equipment& piece) {
    Price refund = SuitRefund(piece);
    Trade trade;
    for (const Charge& stones : refund)
        trade.Give(std::get<std::string>(stones.what), stones.amount);
    if (!trade.Settle(DecomposedSource))
        return false;
    // `ad` keeps its old value, which MayRaiseSuit and SuitLabel ignore at grade 0.
    piece.suit = 0;
    UpdateAndSaveWorn();
    Game().ShowTip("分解得到:\n" + Listed(refund, "\n"));
    return true;
}

void TransferSuits() {
    for (const Piece& piece : WornMainPieces())
        piece->ad = static_cast<int>(piece->ad == 0 ? SuitKind::Defence : SuitKind::Attack);
    Game().UpdateTopUI(true, true);
    Game().ShowTip("转换完成，退出此界面点击角色可刷新战力");
    Game().SaveGame(true);
}
