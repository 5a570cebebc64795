/*
 * Turns the partner's numbers into lines of text and its worn pieces into cells that lead to their
 * details. Both lists of values are first built as pairs of name and value and joined at the end,
 * so the tab and the portrait's window share them. The pages that show values are filled again
 * after each change to the partner, while RolePanel2 merely switches between sub-pages.
 */
#include "engine/Strings.h"
#include "model/Brief.h"
#include "model/Tags.h"
#include "partner/Growth.h"
#include "partner/Pieces.h"
#include "partner/Words.h"
#include "partner/panels/PieceDetail.h"
#include "shell/Facts.h"
#include "shell/Pages.h"

// The partner's own tab: what it wears and how strong it is.
namespace partner {
namespace {

std::string Lines(const Facts& facts) {
    return Joined(facts, "\n", [](const Fact& fact) { return fact.name + "：" + InColor("gold", fact.value); });
}

// The experience comes ready as text because the callers write it differently: the tab as
// "have/needed", the portrait's window as one shortened number. moreExp is a factor, so 1.25 is
// listed as a bonus of 0.25, written as a percentage.
Facts Values(const PlayerCopy& pc, const std::string& exp) {
    return {{"攻击", StatText(pc.attack)},
            {"防御", StatText(pc.defence)},
            {"生命", StatText(pc.maxHp)},
            {"经验", exp},
            {"魔核", ConvertNum2(static_cast<float>(pc.killdog))},
            {"K币", ConvertNum2(pc.lingshi)},
            {"经验加成", Percent(pc.moreExp - 1)}};
}

// finalHit is a factor and loses its 1 here; reduceHit is a share already and is shown as it is.
Facts Points(const PlayerCopy& pc) {
    return {{"力量", StatText(pc.attackPoint)},     {"耐力", StatText(pc.defencePoint)},
            {"体力", StatText(pc.hpPoint)},         {"所有属性", StatText(pc.allPoint)},
            {"最终伤害", Percent(pc.finalHit - 1)}, {"伤害减免", Percent(pc.reduceHit)}};
}

// The partner's values, listed below the worn pieces.
class Attributes : public Page {
public:
    void Fill() override {
        const PlayerCopy& pc = ThePartner().pc;
        Facts points = Points(pc);
        points.push_back({"技能伤害", Percent(pc.moreSkill - 1)});
        SetText("LeftAtt", Lines(Values(pc, ConvertNum0(pc.exp) + "/" + ConvertNum0(pc.maxExp))));
        SetText("RightAtt", Lines(points));
    }
};

// The window with the partner's values that the portrait in the top bar opens.
class HeadBG : public Page {
public:
    void Fill() override {
        const PlayerCopy& pc = ThePartner().pc;
        SetText("Left", Lines(Values(pc, ConvertNum2(pc.exp))));
        SetText("Right", Lines(Points(pc)));
    }
};

// The worn pieces, one cell for each entry of Slots. The clicks are wired once, by slot, and look
// the piece up when they come, so a change of equipment needs no new wiring.
class WornPieces : public Page {
public:
    void Start() override {
        for (std::size_t slot = 0; slot < std::size(Slots); slot++)
            Cell(slot).OnClick([slot] { Open(slot); });
    }
    void Fill() override {
        const PlayerCopy& pc = ThePartner().pc;
        for (std::size_t slot = 0; slot < std::size(Slots); slot++)
            DrawSlot(slot);
        Cell(TreasureSlot).Show(pc.level >= LevelForTreasure);
        Show("RawImage", pc.log.showmode);
        At("RawImage").SetSprite(pc.sex ? "Brush/侠" : "Brush/仙");
    }

private:
    Object& Cell(std::size_t slot) {
        // Cell names have two digits: slot 3 is Equipment_03, slot 10 is Equipment_10.
        return At((slot < 10 ? "Equipment/Equipment_0" : "Equipment/Equipment_") + std::to_string(slot));
    }

    void DrawSlot(std::size_t slot) {
        const Equipment2& piece = *ThePartner().pc.equipList[slot];
        if (piece.area.empty())
            return DrawEmptyCell(Cell(slot), Slots[slot].mark);
        CellLook look = LookOf(piece);
        // The enhancement takes the corner where LookOf puts the lock sign: a locked piece in a
        // slot enhanced to 5 shows "+5", and in a slot without enhancement it still shows the
        // lock.
        if (int enhancement = ThePartner().pc.strongList[slot]; enhancement > 0)
            look.corner = "+" + Text(enhancement);
        DrawCell(Cell(slot), look);
    }

    static void Open(std::size_t slot) {
        const Piece& piece = ThePartner().pc.equipList[slot];
        if (!piece->area.empty())
            return The<PieceDetail>().Open(piece);
        // The treasure is tested first because it comes with the partner's level; for the other
        // slots, selector decides which hint is given.
        const char* source = slot == TreasureSlot   ? "在伙伴60级时获得"
                             : Slots[slot].selector ? "可以从关卡获得"
                                                    : "暂未开放";
        ThePartner().world.ShowTip(std::string("当前位置没有装备，") + Slots[slot].area + source);
    }
};

// A plain Component rather than a Page, since it draws nothing of the partner's that could go out
// of date.
class RolePanel2 : public Component {
public:
    void Start() override {
        WirePages(At("TopFunction"), [this](const std::string& page) { OpenSkill(page); });
    }
    void Shown() override { OpenSkill("RolePanle"); }

private:
    void OpenSkill(const std::string& page) { ShowOneOf(node, At("TopFunction"), page); }
};

// The names in quotes are independent of the class names, so renaming a class leaves them as they
// are.
const Registered<Attributes> attributes{"Attributes2"};
const Registered<HeadBG> head{"HeadBG2"};
const Registered<WornPieces> wornPieces{"WornPieces2"};
const Registered<RolePanel2> rolePanel{"RolePanel2"};

}
}
