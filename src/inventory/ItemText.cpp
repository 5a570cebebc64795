/*
 * Builds the coloured, multi-line descriptions that the detail panel shows for pieces and for
 * items. Both TextOf functions append to a Lines buffer and return its text, with a helper for
 * each longer section. A piece's text draws on more than the piece itself: the gems of its slot,
 * the next upgrade cost and the resonance come from the current role. Stats that aren't above zero
 * leave no line.
 */
#include "inventory/ItemText.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "inventory/AccessoryExchange.h"
#include "inventory/KnapsackPanel.h"
#include "model/Brief.h"
#include "model/Factors.h"
#include "model/Gates.h"
#include "model/Markets.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"

namespace {
constexpr auto ColourEnd = "</color>";
constexpr auto FurtherColour = "<color=#6495edff>", PointsColour = "<color=#ccff00ff>",
               PriceColour = "<color=#ffffffff>";
constexpr auto BonusColour = "<color=#66ccff>";
constexpr auto Obsolete = "卷轴·强化转移";
constexpr auto ObsoleteText = "此道具已经作废\n当前版本已经没有用途";

// Collects the text; each line ends with a line break, the last one too.
class Lines {
public:
    void Add(const std::string& line) { text += line + "\n"; }
    // Adds a line for a value, if there is one.
    void Add(const char* color, const char* label, float value, const std::string& after = "") {
        // Zero and negative values are dropped, so callers can list all stats that a slot might
        // have. An empty colour adds no tags, not even the closing one. `after` follows the
        // closing tag and has to bring its own colour.
        if (value > 0)
            Add(color + (label + StatText(value)) + (*color ? ColourEnd : "") + after);
    }
    std::string text;
};

// The bonus of blessing, or for an accessory that of the resonance with the worn main pieces.
struct Blessing {
    explicit Blessing(const Equipment& piece) : accessory(piece.WornAt() >= Equipment::Fashion) {
        // An accessory has no blessing of its own here: its level is the lowest among the worn
        // main pieces, so the text of the same accessory changes with what the role wears.
        level = accessory ? KnapsackPanel::MinSuitLV() : piece.Organ();
        share = accessory ? Equipment::GetAdder(level) : piece.GetOrgan();
        constexpr float FirstBlessedLevel = 251;
        // Whether the points show a bonus is stricter than whether the piece has a blessing line.
        // A god piece of level 250 gets that line in TextOf, but its points stand alone; from 251
        // on they show the bonus too.
        onPoints = accessory ? level >= 1 : piece.IsGod() && piece.level >= FirstBlessedLevel;
    }
    bool accessory, onPoints;
    int level;
    // A fraction: 0.15 is shown as 15%.
    float share;
};

std::string Material(const char* name, int quality, int count) {
    return "进阶需要" + GetQualityColor(false, static_cast<float>(quality), name) + "*" + numbers::Text(count);
}

// The magic weapon's progress is kept in two numbers of the role, not in the worn piece, hence
// this separate path.
std::string MagicWeaponStep() {
    const Player& role = *Player::current;
    constexpr int LastStage = 9, LastHighStage = 120;
    int stage = static_cast<int>(role.artifact), high = static_cast<int>(role.artifact2);
    // Both must be reached: stage 9 with 119 in the second number still goes on to the checks
    // below.
    if (stage == LastStage && high >= LastHighStage)
        return "已经升至顶级";
    if (role.level < gates::MagicWeapon)
        return "角色90级可进阶";
    return Material("四象宝珠", 9, StarPrice(role));
}

// What the next level of an accessory costs.
std::string NextStep(int slot) {
    if (slot == Equipment::MagicWeapon)
        return MagicWeaponStep();
    // The cost depends on the piece worn in the slot, not on the one whose text is being built. An
    // empty slot counts as level 0.
    const Equipment* worn = Player::current->PieceInSlot(slot);
    float level = worn ? worn->level : 0;
    if (level >= limitlv)
        return "已经升至顶级";
    int count = AccessoryPrice(level);
    return slot == Equipment::Fashion ? Material("龙鳞", 9, count)
           : slot == Equipment::Mount ? Material("龙血石", 9, count)
                                      : Material("空冥石", 3, count);
}

// Relies on the order of the slot numbers: Necklace comes before Trousers, and Trousers before
// Fashion. What lies between Necklace and Trousers is special, as are the accessories from Fashion
// on.
const char* Group(int slot) {
    return slot < Equipment::Necklace                                 ? "[攻击]"
           : slot >= Equipment::Trousers && slot < Equipment::Fashion ? "[防御]"
                                                                      : "[特殊]";
}

// The base values take the colour of the piece's name, the further ones a fixed colour. A slot
// below Trousers passes through two of these blocks: first its base values, then its further ones.
void AddValues(Lines& lines, const Equipment& piece, int slot, const char* color) {
    if (slot < Equipment::Necklace)
        lines.Add(color, "基础攻击  +", piece.IntensifyAttack());
    if (slot == Equipment::Necklace) {
        lines.Add(color, "基础命中  +", piece.IntensifyHitrate());
        lines.Add(color, "基础闪避  +", piece.IntensifyDodge());
    }
    if (slot < Equipment::Trousers) {
        lines.Add(FurtherColour, "攻击  +", piece.attack2);
        lines.Add(FurtherColour, "命中  +", piece.hitRate);
        lines.Add(FurtherColour, "暴击  +", piece.crit);
    } else if (slot < Equipment::Fashion) {
        lines.Add(color, "基础防御  +", piece.IntensifyDefence());
        lines.Add(color, "基础生命  +", piece.intensifyHp);
        // This heading has no value to test, so it appears even when none of the three lines below
        // it does.
        lines.Add("附加属性");
        lines.Add(FurtherColour, "防御  +", piece.defence2);
        lines.Add(FurtherColour, "闪避  +", piece.dodge);
        lines.Add(FurtherColour, "血上限  +", piece.maxHp2);
    } else {
        lines.Add(FurtherColour, "攻击  +", piece.attack2);
        lines.Add(FurtherColour, "防御  +", piece.defence2);
        lines.Add(FurtherColour, "血上限  +", piece.maxHp2);
        lines.Add(FurtherColour, "命中  +", piece.hitRate);
        lines.Add(FurtherColour, "暴击  +", piece.crit);
        lines.Add(FurtherColour, "暴击抵抗  +", piece.critRisistance);
        lines.Add(FurtherColour, "闪避  +", piece.dodge);
    }
    if (slot != Equipment::MagicWeapon)
        return;
    // The one-string Add doesn't look at the value, so these two lines need their own test.
    // hpPercent is already in percent and is printed as it stands.
    if (piece.critTime > 0)
        lines.Add("暴击伤害  +" + InPercent(piece.critTime));
    if (piece.hpPercent > 0)
        lines.Add("生命  +" + numbers::Text(piece.hpPercent) + "%");
}

// The bonus is worked out from each point separately: 200 points with a share of 0.15 show 30
// behind them. A point of zero has no line and so no bonus either.
void AddPoints(Lines& lines, const Equipment& piece, const Blessing& blessing) {
    const std::pair<const char*, float> points[] = {{"体力  +", piece.healthPoint},
                                                    {"力量  +", piece.strongPoint},
                                                    {"耐力  +", piece.staminaPoint},
                                                    {"身法  +", piece.bodyPoint},
                                                    {"所有属性  +", piece.allPoint}};
    for (auto [label, value] : points)
        lines.Add(PointsColour, label, value,
                  blessing.onPoints ? std::string(BonusColour) + " +" + ConvertNum2(value * blessing.share) + ColourEnd
                                    : "");
}

// Gems belong to the role's slot, not to the piece, so two pieces of the same slot would list the
// same gems. Empty holes are listed and numbered as well.
void AddHoles(Lines& lines, int slot) {
    int hole = 0;
    for (const Item& gem : Player::current->HoleList(slot))
        lines.Add("孔" + numbers::Text(++hole) + ":" + (gem.use ? GetQualityColor(gem) : "空"));
}
}

std::string TextOf(Equipment& piece, ItemState state, PieceView view) {
    // Called for its effect on the piece, whose ce is printed further down; this is why the piece
    // isn't const.
    piece.GetCe(state);
    int slot = piece.WornAt();
    Blessing blessing(piece);
    // Only the opening tag, which the title closes after the name. AddValues gets it as a plain
    // pointer, so the string has to live until then.
    std::string color = GetQualityColor(true, static_cast<float>(piece.Stars()), piece.nickName);

    Lines lines;
    lines.Add("  " + piece.NewName() + color + " " + piece.nickName + ColourEnd +
              (view == PieceView::Compared ? "(已装备)" : ""));
    lines.Add(piece.qualityName);
    lines.Add("", "等级需求:", piece.level);
    if (blessing.accessory)
        lines.Add(NextStep(slot));
    lines.Add("类别:" + piece.type + Group(slot));
    // Accessories show their resonance even at level 0; main pieces show a blessing only if they
    // are god pieces.
    if (blessing.accessory)
        lines.Add(numbers::Text(blessing.level) + "阶共鸣加成:" + BonusColour +
                  numbers::Fixed(blessing.share * 100, 2) + "%" + ColourEnd);
    else if (piece.IsGod())
        lines.Add(numbers::Text(blessing.level) + "阶神佑加成:" + BonusColour +
                  numbers::WholeText(Times(100, blessing.share)) + "%" + ColourEnd);
    AddValues(lines, piece, slot, color.c_str());
    AddPoints(lines, piece, blessing);
    constexpr float FirstWithHoles = 30;
    if (piece.level >= FirstWithHoles && state != ItemState::Knapsack && view != PieceView::Preview)
        AddHoles(lines, slot);
    lines.Add("评分：" + ConvertNum2(piece.ce));
    if (!piece.madein.empty())
        lines.Add("✿made by " + piece.madein + "✿");
    if (piece.suit >= 1 && !blessing.accessory)
        lines.Add(Player::current->SuitText(piece.id));
    return lines.text;
}

// The catalogue writes a line break as the two characters backslash and n.
std::string IntroductionOf(const Item& item) {
    return Replace(item.introduce, "\\n", "\n");
}

std::string TextOf(const Item& item, const std::string& price) {
    if (item.nickName == Obsolete)
        return ObsoleteText;
    Lines lines;
    lines.Add(GetQualityColor(item));
    lines.Add("", "等级需求:", item.level);
    lines.Add("类别:" + item.typeIntroduce);
    // The catalogue's price goes through the Add that drops values of zero, so an item without a
    // price gets no price line. A price passed in is added as it is.
    if (price.empty())
        lines.Add(PriceColour, (std::string(NameOf(PricedIn(item.nickName))) + "价格:").c_str(),
                  numbers::ToFloat(PriceOf(*Player::current, item)));
    else
        lines.Add(price);
    lines.Add(item.introduce);
    // One item's text is too long for the catalogue, so it has a file of its own.
    bool elsewhere = Contains(lines.text, "233级后");
    // The file's text replaces everything collected so far, the name and price included. Replacing
    // the written line breaks last covers both sources.
    return Replace(elsewhere ? Resources::Text("copyIN") : lines.text, "\\n", "\n");
}
