/*
 * Raises the intensify level of main pieces and works their values out from it. Try runs in a
 * fixed order: Refusal checks the conditions, the trade takes the stone, the gold and the aid, and
 * then a scroll sets the level outright or Roll draws for it, with Fail deciding the loss. If the
 * level has changed, IntensifyFinish brings the values in line. The game is saved after a failed
 * roll too, as the payment is gone either way.
 */
#include "equipment/Intensify.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include <utility>

namespace {
constexpr int Source = 147;
constexpr float FirstLevel = 35;
constexpr float InscriptionShare = 0.05F;
constexpr int ScrollType = 12, CharmType = 13; // an item's smalltype
constexpr std::string_view Charm = "防爆符", ScrollName = "卷轴·强化";

bool IsScroll(const std::string& aid) {
    return aid.starts_with(ScrollName);
}

// The level that a scroll leads to: "卷轴·强化12" sets it, "卷轴·强化+1" adds to it.
float LevelByScroll(std::string_view scroll, float level) {
    // The name must start with ScrollName, so callers check IsScroll first. A fixed level is cut
    // to TopIntensify; "+1" needs no cut, since Refusal turns away pieces already at the top.
    std::string_view effect = scroll.substr(ScrollName.size());
    return effect == "+1" ? level + 1 : std::min(static_cast<float>(numbers::ParseInt(effect)), TopIntensify);
}
}

std::string IntensifyRefusal(const Equipment& piece) {
    if (!IsMainPiece(piece))
        return "特殊装备不能强化";
    return piece.level < FirstLevel ? "35级以上的装备才能强化" : "";
}

// Level 0 uses row 2, level 1 row 3, and so on. A level without a row gets the factor 1, which
// leaves the base values as they are.
const LevelUp& IntensifyRow(const Equipment& piece) {
    constexpr int FirstRow = 2;
    static constexpr LevelUp Missing{.intensifyValue = 1};
    const LevelUp* row = LoadConfig::instance->Level(FirstRow + numbers::ToInt(piece.intensifyLV));
    return row ? *row : Missing;
}

std::vector<std::shared_ptr<Item>> IntensifyAids() {
    auto aids = Player::current->bag.itemList;
    // This filters a copy of the list, so the bag keeps its stacks.
    std::erase_if(aids, [](const auto& stack) {
        return (stack->smalltype != ScrollType && stack->smalltype != CharmType) || stack->Count() <= 0;
    });
    return aids;
}

int LevelsLost(float level, int roll) {
    constexpr int FirstSlip = 91;
    if (level <= LastSafeIntensify)
        return 0;
    if (roll >= FirstSlip)
        return 1;
    // The higher the level, the more rolls cost two levels. At level 10 the limit is 100 - 31.6 =
    // 68.4, so rolls 69 to 90 cost two, 91 to 99 cost one and the rest nothing; at level 14 two
    // levels are lost from 48 on.
    return static_cast<float>(roll) > 100 - std::pow(level, 1.5F) ? 2 : 0;
}

void ApplyIntensify(Equipment& piece) {
    float multiplier = IntensifyRow(piece).intensifyValue;
    bool counts = piece.inscription <= static_cast<float>(piece.inscriptionMax);
    // With a factor of 1.5 and inscription 2, a base value of 100 becomes 100 * 1.5 * 1.1 = 165.
    // Starting from the base values each time means that repeated calls don't add up.
    float inscribed = counts ? 1 + InscriptionShare * piece.inscription : 1;
    auto raised = [&](float base) { return base * multiplier * inscribed; };

    if (!IsMainPiece(piece))
        return;
    if (piece.WornAt() < Equipment::Necklace) {
        piece.SetIntensifyAttack(raised(piece.baseAttack));
    } else if (piece.WornAt() == Equipment::Necklace) {
        piece.SetIntensifyHitrate(raised(piece.baseHitrate));
        piece.SetIntensifyDodge(raised(piece.baseDodge));
    } else {
        piece.SetIntensifyDefence(raised(piece.baseDefence));
        piece.intensifyHp = raised(piece.baseHp);
    }
}

void IntensifyFinish(Equipment& piece) {
    ApplyIntensify(piece);
    piece.GetCe(ItemState::OnBody);
    Game().UpdateTopUI(true, true);
}

std::string Intensifying::Refusal() {
    if (std::string refusal = IntensifyRefusal(*piece); !refusal.empty())
        return refusal;
    if (piece->intensifyLV >= TopIntensify)
        return "已经强化到极限了";
    if (Held(IntensifyStone) < 1)
        return "缺少材料 强化石";
    if (Player::current->Gold() < IntensifyRow(*piece).intensifyGold)
        return "强化费用不足";
    // Dropping the used-up aid here lets the next click try without one, instead of being refused
    // again.
    if (!aid.empty() && Held(aid) < 1) {
        aid.clear();
        return "道具已经消耗完毕";
    }
    // The exchange comes last in the condition, so the warning counts as given only when it is
    // really shown. It refuses one try, and the next click goes through.
    if (aid.empty() && piece->intensifyLV > LastSafeIntensify && !std::exchange(warned, true))
        return "还没有使用防爆符\n+10以上强化失败有概率掉1到2级";
    if (IsScroll(aid) && LevelByScroll(aid, piece->intensifyLV) <= piece->intensifyLV)
        return "强化等级超过道具最大效果";
    return "";
}

bool Intensifying::Try() {
    if (Game().Refuses(Refusal()))
        return false;
    // The gold must be read before the level changes, because the row depends on the level.
    Trade trade = Paying({{IntensifyStone, 1}, {Currency::Gold, IntensifyRow(*piece).intensifyGold}});
    if (IsScroll(aid) || aid == Charm)
        trade.Take(aid, 1);
    if (!trade.Settle(Source))
        return false;

    float before = piece->intensifyLV;
    if (IsScroll(aid)) {
        piece->intensifyLV = LevelByScroll(aid, before);
        Game().ShowRollTip("使用 " + aid + " 成功");
    } else {
        Roll();
    }
    Game().Stamp(piece->intensifyLV > before ? SealKind::Success : SealKind::Failure);
    if (piece->intensifyLV != before)
        IntensifyFinish(*piece);
    if (aid == Charm && Held(Charm) < 1)
        Game().ShowTip("[防爆符]已经消耗完毕");
    Game().SaveGame(false);
    return true;
}

void Intensifying::Roll() {
    // With a rate of 30, the rolls 0 to 29 succeed and 30 to 99 fail.
    if (static_cast<float>(Random::Whole(0, 99)) >= IntensifyRow(*piece).intensifyRate)
        return Fail();
    piece->intensifyLV++;
    Game().ShowRollTip("强化成功");
}

void Intensifying::Fail() {
    constexpr const char* Outcomes[] = {"强化失败", "强化失败掉1级", "强化失败装备坏掉了掉2级"};
    int lost = LevelsLost(piece->intensifyLV, Random::Whole(0, 99));
    // The charm cancels a loss of two levels; a loss of one still counts. Try has taken the charm
    // already, whatever the roll brings.
    if (lost == 2 && aid == Charm)
        return Game().ShowRollTip("强化失败装备坏掉了防爆符 生效");
    piece->intensifyLV -= static_cast<float>(lost);
    Game().ShowRollTip(Outcomes[lost]);
}
