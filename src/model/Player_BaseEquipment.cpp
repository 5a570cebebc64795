/*
 * Builds the pieces for four of a role's slots straight from table rows and puts them on without
 * using the bag. BaseEquipmentInit makes the magic weapon from the role's level and its two
 * stages; the three short methods hand their rows and names to WearAccessory, which picks the row
 * by level. Both paths scale a row by a factor and end in Wear, which fills the slot.
 */
#include "engine/Numbers.h"
#include "model/LoadConfig.h"
#include "model/Player.h"

// The accessories: the magic weapon, which grows with the role, and the hidden weapon, fashion and mount, which are
// raised with materials.

namespace {

// Below this, lv / 10 - 1 would be -1 and point at the row before the kind's own.
constexpr int LowestAccessory = 10;

// With no second stage the table decides, and a stage outside 1 to 9 counts as 1. After that each
// secondStage adds 2.9 and each stage 0.29: secondStage 2 with stage 5 gives 5.8 + 1.45 = 7.25.
float MagicWeaponFactor(int stage, int secondStage) {
    constexpr float factors[] = {1, 1.1f, 1.2f, 1.35f, 1.5f, 1.7f, 1.9f, 2.2f, 2.5f, 2.9f};
    if (secondStage >= 1)
        return secondStage * 2.9f + stage * 0.29f;
    return stage >= 1 && stage <= 9 ? factors[stage] : 1;
}

void SetPoints(Equipment& piece, const EquipmentLine& line, float factor) {
    piece.strongPoint = factor * line.strongPoint;
    piece.healthPoint = factor * line.healthPoint;
    piece.bodyPoint = factor * line.bodyPoint;
    piece.staminaPoint = factor * line.staminaPoint;
    piece.allPoint = factor * line.allPoint;
}

// Only the products grow with the factor; a term added without it, such as line.hitrate for the
// hidden weapon, stays as the row has it. The last branch takes the mount.
void SetAccessoryValues(Equipment& piece, Equipment::Place slot, const EquipmentLine& line, float factor) {
    if (slot == Equipment::HiddenWeapon) {
        piece.attack2 = factor * line.attack;
        piece.hitRate = line.hitrate + factor * line.hitrateAffix;
        piece.defence2 = factor * line.defenceAffix;
        piece.maxHp2 = factor * line.hpAffix;
        piece.dodge = line.dodge + factor * line.dodgeAffix;
    } else if (slot == Equipment::Fashion) {
        piece.defence2 = line.defence + factor * line.defenceAffix;
        piece.maxHp2 = line.hp + factor * line.hpAffix;
        piece.dodge = factor * line.dodgeAffix;
        piece.critRisistance = factor * line.critRisistance;
    } else {
        piece.attack2 = line.attack + factor * line.attackAffix;
        piece.hitRate = factor * line.hitrateAffix;
        piece.crit = factor * line.critAffix;
        piece.critRisistance = factor * line.critRisistance;
    }
}

// The new piece replaces whatever the slot held. GetCe comes last, when values, slot and use are
// set.
void Wear(Player& role, const std::shared_ptr<Equipment>& piece, int slot, const char* type) {
    piece->madeType = slot;
    piece->type = type;
    piece->bigtype = 1;
    piece->id = GetID();
    piece->use = true;
    role.equipmentlist[slot] = piece;
    piece->GetCe(ItemState::OnBody);
}

}

// The three kinds use rows 2 to 11, 12 to 21 and 22 to 31, so a row added to one block shifts
// firstRow of the next.
struct Player::Accessory {
    const char* type;
    Equipment::Place slot;
    int firstRow;              // the first of its ten rows in the table
    const char* laterNames[9]; // from level 1000 on, by thousand
};

void Player::BaseEquipmentInit(bool clear) {
    if (clear)
        equipmentlist.fill(nullptr);
    // Without a row the old weapon stays on, unless clear has just emptied the slots.
    const EquipmentLine* line = LoadConfig::instance->MagicWeaponRow(numbers::ToInt(level) + 1);
    if (!line)
        return;

    auto piece = std::make_shared<Equipment>();
    int stage = static_cast<int>(artifact), secondStage = static_cast<int>(artifact2);
    float factor = MagicWeaponFactor(stage, secondStage);
    piece->level = line->level;
    piece->nickName = (secondStage >= 1 ? "+" + numbers::Text(secondStage) : "") + line->name;
    piece->attack2 = factor * line->attackAffix;
    piece->hitRate = factor * line->hitrateAffix;
    piece->crit = factor * line->critAffix;
    piece->defence2 = factor * line->defenceAffix;
    piece->maxHp2 = factor * line->hpAffix;
    piece->dodge = factor * line->dodgeAffix;
    SetPoints(*piece, *line, factor);
    piece->critTime = factor * line->critTime;
    piece->hpPercent = factor * line->hpPercent;
    piece->critRisistance = factor * line->critRisistance;
    piece->GetQualityName(stage);
    Wear(*this, piece, Equipment::MagicWeapon, "法宝");
}

void Player::BaseHiddenWeapon(int lv) {
    WearAccessory({"暗器",
                   Equipment::HiddenWeapon,
                   2,
                   {"火龙镖", "飞蝗石", "龙须针", "飞天神爪", "诸葛神弩", "阎王贴", "佛怒唐莲", "菩提血", "观音泪"}},
                  lv);
}

void Player::BaseArmor(int lv) {
    WearAccessory(
        {"时装",
         Equipment::Fashion,
         12,
         {"仙羽凝月", "翠竹悠悠", "紫陌红尘", "春风余雪", "雪羽霜衣", "才子佳人", "仙侣情缘", "清风怡江", "骷髅战甲"}},
        lv);
}

void Player::BaseMounts(int lv) {
    WearAccessory(
        {"坐骑",
         Equipment::Mount,
         22,
         {"天河灵鹊", "烈火金刚", "沧海龙驹", "碧甲玄龟", "紫玉灵猫", "鬼马龙舟", "旋转木马", "应龙幻魂", "九州神龙"}},
        lv);
}

void Player::WearAccessory(const Accessory& kind, int lv) {
    constexpr int lastValueLevel = 100, firstPrefixedLevel = 91, firstNamedThousand = 1000;
    if (lv < LowestAccessory)
        return;
    const LoadConfig& tables = *LoadConfig::instance;
    const EquipmentLine* line = tables.AccessoryRow(kind.firstRow + std::min(lv, lastValueLevel) / 10 - 1);
    // Values go by tens and names by hundreds: lv 250 takes the tenth row's values and the third
    // row's name. From 1000 on this row lies past the kind's ten, so it isn't used and may be
    // missing.
    const EquipmentLine* names = tables.AccessoryRow(kind.firstRow + lv / 100);
    if (!line || (!names && lv < firstNamedThousand))
        return;

    auto piece = std::make_shared<Equipment>();
    piece->level = lv;
    // The tens digit serves as quality and prefix: 95 gives 9 and "+9", 250 gives 5 and "+5".
    int tens = lv / 10 % 10;
    if (lv >= firstNamedThousand)
        piece->nickName = kind.laterNames[std::min(lv / 1000, 9) - 1];
    else
        piece->nickName = (lv >= firstPrefixedLevel ? "+" + numbers::Text(tens) : "") + names->name;

    // The rows end at level 100, so higher levels multiply the last one: 200 gives 2.2.
    float factor = lv <= lastValueLevel ? 1 : 0.011f * lv;
    SetAccessoryValues(*piece, kind.slot, *line, factor);
    SetPoints(*piece, *line, factor);
    piece->GetQualityName(tens);
    Wear(*this, piece, kind.slot, kind.type);
}
