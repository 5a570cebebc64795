/*
 * Raises the blessing level of worn pieces, one at a time after a question or all in one pass.
 * Both ways go through Refusal, which checks the piece itself, its lead over the others and the
 * stones, and then through Raise, which pays and adds one level. Raise doesn't save, so its
 * callers run UpdateAndSaveWorn afterwards. The resonance level has to be read before raising,
 * because ResonanceNews reports the difference.
 */
#include "equipment/Blessing.h"
#include "engine/Numbers.h"
#include "inventory/KnapsackPanel.h"
#include "model/Player.h"
#include "model/World.h"

namespace {
constexpr int Source = -1;
constexpr int TopBlessing = 425; // the next step would cost more than a stack holds
constexpr int WidestSpread = 5;
constexpr float FirstLevelLikeGod = 900;

// From blessing `organ` on, a piece below `level` rises no further.
struct Gate {
    int organ;
    float level;
    const char* tier;
};
// A piece of level 600 at blessing 160 is refused under the strict gate but can still rise under
// the usual one.
constexpr Gate UsualGate{180, 550, "超圣"}, StrictGate{160, 700, "霸圣"};

// A snapshot of the worn main pieces, so it must be built anew after a raise. With none worn,
// lowest stays above highest and the difference is negative, which passes the limit.
struct Spread {
    int lowest = TopBlessing, highest = 0;

    Spread() {
        for (const Piece& piece : WornMainPieces()) {
            lowest = std::min(lowest, piece->Organ());
            highest = std::max(highest, piece->Organ());
        }
    }
    std::string Text() const {
        return "当前神佑等级最低为" + numbers::Text(lowest) + "\n最高等级为" + numbers::Text(highest);
    }
};

std::string LevelLine(const Equipment& piece) {
    return "\n当前神佑等级为" + numbers::Text(piece.Organ());
}

// Why the piece can't be blessed as it is, whatever stones and other pieces the role has; or "".
std::string PieceRefusal(const Equipment& piece, const Gate& gate) {
    if (!piece.IsGod() && piece.level < FirstLevelLikeGod)
        return "只有神装（粉色装备）才可以开启神佑";
    if (!IsMainPiece(piece))
        return "特殊装备不能开启神佑";
    if (piece.Organ() >= gate.organ && piece.level < gate.level)
        return std::string("神装需要升级到 ") + gate.tier + " 才可以继续升级神佑";
    return piece.Organ() >= TopBlessing ? "已达最高等级" : "";
}

std::string Refusal(const Equipment& piece, const Gate& gate) {
    if (std::string refusal = PieceRefusal(piece, gate); !refusal.empty())
        return refusal;
    // Holds back just the leading pieces: with levels from 100 to 105, a piece at 105 is refused
    // while one at 104 may rise to 105.
    if (Spread spread; spread.highest - spread.lowest >= WidestSpread && piece.Organ() >= spread.highest)
        return spread.Text() + "\n两者相差不能超过5级";
    Price price = BlessingPrice(piece.Organ());
    if (CanPay(price))
        return "";
    return "<color=red>升级材料不足\n" + LevelLine(piece) + "\n升级需要" + Listed(price, "\n") + "</color>" +
           Footnote(price);
}

// Expects that Refusal has already passed; the payment is the one thing checked here. The price
// depends on the present level, so it is settled before the level goes up.
bool Raise(Equipment& piece) {
    if (!Paying(BlessingPrice(piece.Organ())).Settle(Source))
        return false;
    piece.SetOrgan(piece.Organ() + 1);
    return true;
}

std::string ResonanceNews(int before) {
    int now = KnapsackPanel::MinSuitLV();
    if (now == before)
        return "";
    std::string next = numbers::Text(now + 1);
    return "\n共鸣等级提升至" + numbers::Text(now) + "级\n所有特殊装备的四围属性提升\n普通装备的神佑等级开启至" + next +
           "可激活" + next + "级共鸣属性";
}

// The end of a question: the most that a pass can take now, or "" if no piece can rise. A piece too far ahead of the
// others is counted, though it may stay as it is.
std::string PassPrice() {
    double stars = 0, ice = 0;
    for (const Piece& piece : WornMainPieces())
        if (PieceRefusal(*piece, UsualGate).empty()) {
            // Relies on StonePrice listing the star stones first and the ice stones second.
            Price price = BlessingPrice(piece->Organ());
            stars += price[0].amount;
            ice += price[1].amount;
        }
    return stars > 0 ? "，最多消耗" + Footnote({{StarStone, stars}, {IceStone, ice}}) : "";
}

void Bless(const Piece& piece) {
    int resonance = KnapsackPanel::MinSuitLV();
    Price price = BlessingPrice(piece->Organ());
    // The piece may have been taken off while the question was open, so this is checked before
    // anything is paid.
    if (!StillWorn(piece->WornAt(), piece) || !Raise(*piece))
        return;
    UpdateAndSaveWorn();
    Game().ShowTipALL("升级成功，消耗" + Listed(price, "\n") + LevelLine(*piece) +
                      "\n\n\n<color=red>拥有1000玄星+200极冰石胆可以在奇遇中一键升级</color>，231级起" +
                      ResonanceNews(resonance));
}

void Ask(const Piece& piece, const Gate& gate) {
    if (Game().Refuses(Refusal(*piece, gate)))
        return;
    Price price = BlessingPrice(piece->Organ());
    Game().Confirm("升级需要消耗" + Listed(price, "\n") + LevelLine(*piece) + Footnote(price),
                   [piece] { Bless(piece); });
}
}

Price BlessingPrice(int organ) {
    // Twice the stones from 110 on, 5 times from 160, 6 times from 305, and one time more for every five levels after.
    int times = organ >= 305 ? (organ - 300) / 5 + 5 : organ >= 160 ? 5 : organ >= 110 ? 2 : 1;
    // The division drops the remainder: level 309 gives 6 times and 310 gives 7. The product is
    // formed as a double, so it can't overflow an int before the conversion.
    return StonePrice(numbers::ToInt(static_cast<double>(Equipment::ReduceStone(organ)) * times));
}

void UpgradeE(const Piece& piece) {
    Ask(piece, UsualGate);
}

void Awaken(const Piece& piece) {
    Ask(piece, StrictGate);
}

void Enchanting(const Piece& piece) {
    Ask(piece, StrictGate);
}

BlessingPass BlessAll() {
    BlessingPass pass;
    int resonance = KnapsackPanel::MinSuitLV();
    for (const Piece& piece : WornMainPieces()) {
        // Evaluated afresh for each piece, since earlier raises use up stones and change the
        // spread. If the only piece at 100 comes first and rises, a later one at 105 is no longer
        // too far ahead; in the opposite order it waits for the next pass.
        std::string refusal = Refusal(*piece, UsualGate);
        if (refusal.empty()) {
            pass.raised += Raise(*piece);
            continue;
        }
        // Sets apart pieces that fail by themselves from those that merely lack stones or are too
        // far ahead.
        pass.hasUnfitPiece |= !PieceRefusal(*piece, UsualGate).empty();
        if (pass.refusal.empty())
            pass.refusal = refusal;
    }
    if (pass.raised > 0)
        UpdateAndSaveWorn();
    pass.resonance = ResonanceNews(resonance);
    return pass;
}

// The limits are exclusive: exactly 1000 star stones, 200 ice stones or level 230 isn't enough.
bool IsQuickOrganOffered() {
    constexpr double StarStones = 1000, IceStones = 200;
    constexpr float LastLevelWithout = 230;
    return Held(StarStone) > StarStones && Held(IceStone) > IceStones && Player::current->level > LastLevelWithout;
}

void AskForQuickOrgan() {
    Game().Confirm("是否要使用一键升级神佑功能" + PassPrice(), QuickOrgan);
}

void QuickOrgan() {
    // Noted before the pass, so that the amounts spent can be told as the difference afterwards.
    double stars = Held(StarStone), ice = Held(IceStone);
    BlessingPass pass = BlessAll();
    // Also ends the chain of repeats. The refusal is empty when no main piece is worn, hence the
    // general text.
    if (pass.raised == 0)
        return Game().ShowTip(pass.refusal.empty() ? "只有神装（粉色装备）才可以开启神佑" : pass.refusal);
    std::string result = "升级成功\n" + Spread().Text() + pass.resonance;
    std::string spent =
        "\n\n刚才消耗了" + Listed({{StarStone, stars - Held(StarStone)}, {IceStone, ice - Held(IceStone)}}, "、");
    // With an unfit piece the player gets its refusal instead of an offer to repeat; otherwise
    // each confirmation runs one more pass.
    if (pass.hasUnfitPiece)
        Game().ShowTip(result + spent + "\n\n" + pass.refusal);
    else
        Game().Confirm(result + "\n是否继续使用一键升级神佑功能" + PassPrice() + spent, QuickOrgan, "继续");
}
