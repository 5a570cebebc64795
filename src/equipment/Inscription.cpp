/*
 * Sells a piece its next level of inscription for charms and gold. Inscribe asks StepRefusal
 * first, then settles the trade, and raises the level after that, so a refused payment leaves the
 * piece as it was. The new level takes effect through IntensifyFinish, because the inscription is
 * a factor in the intensified values.
 */
#include "equipment/Inscription.h"
#include "engine/Numbers.h"
#include "equipment/Intensify.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"

namespace {
constexpr int Source = 208;
constexpr float FirstLevel = 40;

std::string StepRefusal(const Equipment& piece) {
    if (std::string refusal = InscriptionRefusal(piece); !refusal.empty())
        return refusal;
    if (Held(InscriptionCharm) < 1)
        return "缺少材料 刻铭符";
    if (Held(InscriptionCharm) < InscriptionCharms(piece))
        return "强化该装备需要:刻铭符*" + numbers::Text(InscriptionCharms(piece));
    if (Player::current->Gold() < InscriptionGold(piece))
        return "需要花费: " + ConvertNum2(InscriptionGold(piece));
    return "";
}
}

std::string InscriptionRefusal(const Equipment& piece) {
    if (!IsMainPiece(piece))
        return "特殊装备不能刻铭";
    if (piece.inscription >= static_cast<float>(piece.inscriptionMax))
        return "已达最高等级";
    return piece.level < FirstLevel ? "40级以上的装备才能刻铭" : "";
}

// The price grows with the square of the piece's level and with the inscription it already has:
// level 60 at inscription 2 costs 60 * (60 * 1000 * 2) / 3 = 2400000. The first inscription costs
// no gold.
float InscriptionGold(const Equipment& piece) {
    return piece.level * (piece.level * 1000 * piece.inscription) / 3;
}

int InscriptionCharms(const Equipment& piece) {
    return numbers::ToInt(piece.inscription) + 1;
}

bool Inscribe(Equipment& piece) {
    if (std::string refusal = StepRefusal(piece); !refusal.empty()) {
        Game().ShowRollTip(refusal);
        return false;
    }
    // The charms have a list of their own because the success message names them without the gold.
    // Both costs must be worked out before the inscription rises, as they depend on it.
    Price charms{{InscriptionCharm, static_cast<double>(InscriptionCharms(piece))}};
    Trade trade = Paying(charms);
    trade.Take(Currency::Gold, InscriptionGold(piece));
    if (!trade.Settle(Source))
        return false;
    piece.inscription++;
    Game().ShowRollTip("消耗" + Listed(charms, "") + "装备刻铭成功");
    IntensifyFinish(piece);
    Game().SaveGame(false);
    return true;
}
