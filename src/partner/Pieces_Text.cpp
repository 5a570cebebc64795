/*
 * Builds the rich text that describes one piece. ShowEquipment finds the slot the piece is for,
 * then joins name, combat power, base value and bonuses with the help of the functions above it. A
 * piece counts as worn when it is the very object in the partner's list, so callers must pass that
 * reference and not a copy of it.
 */
#include "model/Brief.h"
#include "partner/Pieces.h"
#include "partner/Words.h"

namespace partner {
namespace {

constexpr auto Common = "green", Rare = "#ccff00ff", Special = "#66ccff";

std::string FinePercent(float fraction) {
    return numbers::Fixed(fraction * 100, 1) + "%";
}

// Equal power counts as a gain and shows a red arrow with 0. A loss is negated, so the arrow alone
// carries the sign.
std::string Comparison(const Equipment2& piece, const Equipment2& worn) {
    float more = GetCE(piece) - GetCE(worn);
    return more < 0 ? "<color=green>↓" + ConvertNum0(-more) + "</color>" : Red("↑" + ConvertNum0(more));
}

std::string AffixLines(const Equipment2& piece) {
    std::string lines;
    auto line = [&](const char* color, const char* label, float value, auto written) {
        if (value > 0)
            lines += "\n" + InColor(color, label + written(value));
    };
    line(Common, "攻击 +", piece.attack, StatText);
    line(Common, "防御 +", piece.defence, StatText);
    line(Common, "生命 +", piece.maxHp, StatText);
    line(Common, "力量 +", piece.attackPoint, StatText);
    line(Common, "耐力 +", piece.defencePoint, StatText);
    line(Common, "体力 +", piece.hpPoint, StatText);
    line(Common, "所有经验加成 +", piece.expMore, FinePercent);
    line(Common, "破甲 +", piece.pojia, StatText);
    line(Common, "穿戴等级 -", static_cast<float>(piece.lvReduce), StatText);
    line(Rare, "所有属性 +", piece.allPoint, StatText);
    line(Rare, "最终伤害 +", piece.finalHit, FinePercent);
    line(Special, "伤害减免 +", piece.reduce, FinePercent);
    line(Special, "技能伤害 +", piece.skillHit, FinePercent);
    return lines;
}

// Empty holes are left out but keep their number, so a lone gem in the third hole is listed as 孔3.
std::string GemLines(const GemStone2& sockets) {
    std::string lines;
    for (int hole = 1; hole <= GemStone2::Sockets; hole++)
        if (sockets.Att(hole) > 0)
            lines += "\n孔" + Text(hole) + ": " + GetQualityColor(CatalogueItem(sockets.Id(hole)));
    return lines;
}

}

std::string ShowEquipment(const Partner& p, const Equipment2& piece) {
    // The record of an empty slot has no slot here, and value() would throw for it.
    std::size_t slot = SlotOf(piece).value();
    const SlotGroup& group = *Slots[slot].group;
    const Equipment2& worn = *p.pc.equipList[slot];
    int enhancement = p.pc.strongList[slot];
    // Enhancement belongs to the slot, so an unworn piece is shown with the base value it would
    // have when put on.
    float factor = NearestRow(p.tables.ratelist, enhancement).factor;

    std::string text = enhancement > 0 ? "+" + Text(enhancement) + " " : "";
    text += "<size=40>" + GetQualityColor(piece) + "</size>\n战力：" + ConvertNum2(GetCE(piece));
    if (&piece != &worn && p.pc.log.contrast && !worn.area.empty())
        text += Comparison(piece, worn);
    text += "\n穿戴等级：" + Text(piece.level) + "\n类别：" + piece.area + "[" + group.name + "]";
    text += std::string("\n<color=#ee0099>基础") + group.name + ":" + StatText(factor * piece.*group.base) + "</color>";
    if (enhancement > 0)
        text += "<color=#66ccff> +" + Percent(factor - 1) + "</color>";
    text += AffixLines(piece);
    return &piece == &worn ? text + GemLines(p.pc.gemList[slot]) : text;
}

}
