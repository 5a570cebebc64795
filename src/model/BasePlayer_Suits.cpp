/*
 * Groups the worn pieces into suits and turns them into bonuses and text. WornSuits builds the
 * grouping anew on each call, and Suit::Value reads each bonus from the suit table, so the totals
 * of SumSuitBonuses and the text of SuitText rest on the same grouping and values. SumSuitBonuses
 * overwrites the suit fields, while SuitText changes nothing. A Suit points into the worn
 * equipment, so it must not be kept beyond a change of the worn pieces.
 */
#include "engine/Numbers.h"
#include "model/BasePlayer.h"
#include "model/Brief.h"
#include "model/Factors.h"
#include "model/LoadConfig.h"
#include <cmath>

namespace {

constexpr int WholeSuit = 8;
// Compared with a piece's `ad` and used as the first index of the name and label tables, so Attack
// must stay 0 and Defence 1.
enum Kind { Attack, Defence };

// Worn pieces of one tier, grade and kind.
struct Suit {
    // Not owned. This piece stands for the tier, grade and kind of the whole suit.
    const Equipment* first;
    int pieces;

    int Tier() const { return TierOf(*first); }
    static int TierOf(const Equipment& piece) { return numbers::ToInt(piece.level * 0.1f); }
    bool Takes(const Equipment& piece) const {
        return TierOf(piece) == Tier() && piece.suit == first->suit && piece.ad == first->ad;
    }

    // The bonus for wearing this many pieces, 2 to 8, on top of those for fewer.
    float Value(int pieces) const {
        constexpr float grades[] = {0.75f, 0.94f, 1.18f};
        // Grades 1 to 3 scale the table's value, so grade 2 gives 0.94 of it; a higher grade takes
        // it unchanged.
        float grade = first->suit >= 1 && first->suit <= 3 ? grades[first->suit - 1] : 1;
        constexpr int attackColumn = 1, defenceColumn = 9;
        // Attack bonuses fill columns 1 to 7 and defence bonuses 9 to 15. Five defence pieces read
        // column 9 + 5 - 2 = 12.
        int column = (first->ad == Attack ? attackColumn : defenceColumn) + pieces - 2;
        return LoadConfig::instance->Suit(Tier())[column] * grade;
    }
};

// Besides skipping empty slots, this guarantees a grade of at least 1 and a kind of 0 or 1, which
// the table lookups further down index with.
bool IsSuitPiece(const std::shared_ptr<Equipment>& piece) {
    return piece && piece->madeType < MainSlots && piece->suit > 0 && (piece->ad == Attack || piece->ad == Defence);
}

// The worn suits of at least two pieces, in the order of their first slots.
std::vector<Suit> WornSuits(const WornPieces& worn) {
    std::vector<Suit> suits;
    for (const auto& piece : worn) {
        if (!IsSuitPiece(piece))
            continue;
        auto suit = std::find_if(suits.begin(), suits.end(), [&](const Suit& s) { return s.Takes(*piece); });
        if (suit == suits.end())
            suits.push_back({piece.get(), 1});
        else
            suit->pieces++;
    }
    // Single pieces can go only after the whole pass, since a later slot may still complete a
    // pair.
    std::erase_if(suits, [](const Suit& suit) { return suit.pieces < 2; });
    return suits;
}

struct SuitName {
    const char *color, *name, *motto;
};
constexpr SuitName SuitNames[2][3] = {
    {{"<color=#00ff00>", "剑来", "十步杀一人\n千里不留行</color>"},
     {"<color=#FFFF00>", "问剑", "剑问世间不平事\n来无影也去无踪</color>"},
     {"<color=#ee0099>", "无剑", "草木竹石均可为剑\n渐进于无剑胜有剑之境</color>"}},
    {{"<color=#00ff00>", "天涯", "昨夜西风凋碧树\n独上高楼,望尽天涯路</color>"},
     {"<color=#FFFF00>", "不悔", "衣带渐宽终不悔\n为伊消得人憔悴</color>"},
     {"<color=#ee0099>", "回首", "众里寻他千百度,蓦然回首\n那人却在灯火阑珊处</color>"}},
};

constexpr const char* BonusLabels[2][7] = {
    {"2件套属性 最终伤害 +", "\n3件套属性 物理攻击 +", "\n4件套属性 最终伤害 +", "\n5件套属性 所有属性 +",
     "\n6件套属性 最终伤害 +", "\n7件套属性 所有属性 +", "\n8件套属性 暴击概率 +"},
    {"2件套属性 减免伤害 +", "\n3件套属性 物理防御 +", "\n4件套属性 减免伤害 +", "\n5件套属性 五行防御 +",
     "\n6件套属性 减免伤害 +", "\n7件套属性 所有属性 +", "\n8件套属性 命中概率 +"},
};
// Eight pieces give two effects; BonusLabels names the first and this the second.
constexpr const char* LastLabels[2] = {"\n8件套属性 暴击伤害 +", "\n8件套属性 闪避概率 +"};

std::string BonusText(const Suit& suit, const SuitName& name) {
    const Kind kind = static_cast<Kind>(suit.first->ad);
    std::string text;
    // Lists all seven steps whatever is worn: with four pieces, the steps for 2 to 4 have the
    // suit's colour and those for 5 to 8 are grey.
    for (int pieces = 2; pieces <= WholeSuit; pieces++) {
        float value = suit.Value(pieces);
        text += suit.pieces >= pieces ? name.color : "<color=grey>";
        text += BonusLabels[kind][pieces - 2];
        // The bonuses for five and seven pieces are attribute points; the others are fractions,
        // shown in per cent.
        if (pieces == 5 || pieces == 7)
            text += StatText(value);
        else
            text += InPercent(value);
        if (pieces == WholeSuit)
            text += LastLabels[kind] + InPercent(kind == Attack ? 5 * value : value);
        text += "</color>";
    }
    return text + "\n" + name.color + name.name + "(" + numbers::Text(suit.pieces) + "/8)\n" + name.motto;
}

constexpr std::pair<Equipment::Place, const char*> Nouns[] = {
    {Equipment::Weapon, "长剑"},   {Equipment::Necklace, "项链"}, {Equipment::Ring, "戒指"},
    {Equipment::Amulet, "护符"},   {Equipment::Helmet, "战盔"},   {Equipment::Armour, "铠甲"},
    {Equipment::Trousers, "短裤"}, {Equipment::Boots, "战靴"}};

// The part of a piece's name that its family shares: "星光" of "星光の长剑", "赤炎" of "赤炎的长剑".
std::string FamilyName(const Equipment& piece) {
    // When a mark is missing, find returns npos, the largest value, so min picks the other mark;
    // with neither, the whole name stays.
    return piece.nickName.substr(0, std::min(piece.nickName.find("の"), piece.nickName.find("的")));
}

// Lists the names of the suit's eight pieces; those worn at exactly this piece's level are orange.
std::string PieceList(const WornPieces& worn, const Equipment& piece, const SuitName& suitName) {
    // Stricter than Suit::Takes, which compares tiers: here the level must be equal, so the count
    // in this list can be lower than the one in BonusText.
    auto belongs = [&](const std::shared_ptr<Equipment>& other) {
        return IsSuitPiece(other) && other->ad == piece.ad && other->suit == piece.suit && other->level == piece.level;
    };
    // The search can't fail, because SuitText passes a worn suit piece, which matches itself.
    std::string prefix = FamilyName(**std::find_if(worn.begin(), worn.end(), belongs));
    std::string list;
    for (auto [slot, noun] : Nouns) {
        std::string entry = prefix + noun;
        list += (list.empty() ? "" : "\n") + (belongs(worn[slot]) ? "<color=orange>" + entry + "</color>" : entry);
    }
    auto pieces = static_cast<int>(std::count_if(worn.begin(), worn.end(), belongs));
    return std::string(pieces == WholeSuit ? "<color=orange>" : "<color=grey>") + "<color=red>【" +
           numbers::Text(piece.suit) + "级" + (piece.ad == Attack ? "攻击" : "防御") + "套装】</color>\n" + prefix +
           "●" + suitName.name + "（" + numbers::Text(pieces) + "/8）\n" + list + "</color>";
}

}

void BasePlayer::SumSuitBonuses() {
    // Cleared first, because the loop adds to these fields and a repeated call would otherwise
    // count the suits twice.
    suitAttack = suitDefence = suitRate = suitDodge = suitCrit = suitCritTime = suitAllpoint = suitFinal = suitReduce =
        0;
    for (const Suit& suit : WornSuits(equipmentlist)) {
        const bool attack = suit.first->ad == Attack;
        // Bonuses are cumulative: an attack suit of four pieces adds its values for 2 and 4 to
        // suitFinal and its value for 3 to suitAttack.
        for (int pieces = 2; pieces <= suit.pieces; pieces++) {
            float value = suit.Value(pieces);
            switch (pieces) {
            case 2:
            case 4:
            case 6:
                (attack ? suitFinal : suitReduce) += value;
                break;
            case 3:
                (attack ? suitAttack : suitDefence) += value;
                break;
            case 5:
                // The defence suit's text promises a bonus here, too, but the suit gives none.
                if (attack)
                    suitAllpoint += std::trunc(value);
                break;
            case 7:
                // Only whole points count, so a value of 12.7 adds 12.
                suitAllpoint += std::trunc(value);
                break;
            case 8:
                if (attack)
                    suitCrit += value, suitCritTime = 5 * value;
                else
                    suitRate += value, suitDodge += value;
                break;
            }
        }
    }
}

std::string BasePlayer::SuitText(const std::string& pieceId) const {
    auto piece = std::find_if(equipmentlist.begin(), equipmentlist.end(),
                              [&](const auto& worn) { return worn && worn->id == pieceId; });
    if (piece == equipmentlist.end() || !IsSuitPiece(*piece))
        return "";
    // A suit piece worn without a partner is in none of these suits and ends at the empty text
    // below.
    for (const Suit& suit : WornSuits(equipmentlist)) {
        if (!suit.Takes(**piece))
            continue;
        const SuitName noName{"", "", ""};
        int grade = (*piece)->suit;
        // Only grades 1 to 3 have names; the test keeps a higher grade from indexing past the
        // table.
        const SuitName& name = grade <= 3 ? SuitNames[(*piece)->ad][grade - 1] : noName;
        return PieceList(equipmentlist, **piece, name) + "\n" + BonusText(suit, name);
    }
    return "";
}
