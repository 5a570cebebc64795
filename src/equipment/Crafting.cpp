/*
 * Makes new pieces out of cloth and trades surplus cloth for stones. A CraftOrder goes through
 * Craft, which pays one cloth and gives the piece in a single trade, while BestOf builds a preview
 * without paying. CallMat asks first and settles when the player agrees.
 */
#include "equipment/Crafting.h"
#include "engine/Numbers.h"
#include "equipment/Price.h"
#include "model/MovedCounts.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <cmath>

namespace {
constexpr int Source = -1;
constexpr int HighestBand = 250;
constexpr double ClothPerStone[ClothGrades] = {378, 277, 166, 55, 33};
constexpr double ClothKept = 500; // up to this many aren't exchanged

// The digit in "不2足" shows in a player's report which of the two tests refused.
std::string TooLittle(const std::string& cloth, int test) {
    return "没有 " + cloth + " 或者数量不" + numbers::Text(test) + "足500";
}
}

std::string ClothName(int grade) {
    return "棉布" + numbers::Text(grade) + "级";
}

int HighestCraftLevel() {
    // The integer division rounds down to a whole band: level 87 with articlemaxlv 5 reaches 92,
    // so band 90. The clamp turns a negative reach into 0.
    int reach = numbers::ToInt(Player::current->level) + Player::current->articlemaxlv;
    return std::clamp(reach, 0, HighestBand) / LevelsPerBand * LevelsPerBand;
}

Piece BestOf(const CraftOrder& order) {
    return Equipment::CreatEquipment(order.slot, order.level, "极品预览", order.cloth, true);
}

bool RefusesFullBag() {
    const Player& role = *Player::current;
    bool full = static_cast<float>(role.bag.equipmentList.size()) >= role.log->maxBagCount;
    if (full)
        Game().ShowRollTip("背包已满，请及时清理");
    return full;
}

Piece Craft(const CraftOrder& order) {
    std::string cloth = ClothName(order.cloth);
    if (Held(cloth) < 1) {
        Game().ShowTip("缺少 " + cloth);
        return nullptr;
    }
    Piece piece = Equipment::CreatEquipment(order.slot, order.level, Player::current->nickName, order.cloth);
    Trade trade = Paying({{cloth, 1}});
    trade.Give(piece);
    // The piece exists before it is paid for, so a failed trade must return null and not the
    // piece.
    return trade.Settle(Source) ? piece : nullptr;
}

void CallMat(int grade) {
    std::string cloth = ClothName(grade);
    double held = Held(cloth), rate = ClothPerStone[grade - 1];
    if (held <= ClothKept)
        return Game().ShowTipALL(TooLittle(cloth, 2));
    // Whole stones only: 1000 cloths of grade 3 give trunc(1000 / 166) = 6 stones for 996 cloths,
    // and 4 stay.
    double stones = std::trunc(held / rate);
    std::string terms = ColouredName(cloth) + "*" + ConvertNum0(TakenCount(stones * rate)) + "兑换成玄星石*" +
                        ConvertNum0(AddedCount(*Player::current, StarStone, stones));
    Game().Confirm("是否将" + terms, [=] {
        Trade trade = Paying({{cloth, stones * rate}});
        trade.Give(StarStone, stones);
        // The amounts were fixed when the question was asked, and the stack may have shrunk since.
        if (!trade.CanPay())
            return Game().ShowTipALL(TooLittle(cloth, 1));
        Conclude(trade, Source, "已将" + terms);
    });
}
