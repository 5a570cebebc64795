/*
 * Draws the three gem windows and hands each press to the functions that change the partner's
 * gems. GemSet works on the slot whose piece is open in PieceDetail, GemChange walks from picking
 * a gem to confirming its new kind, and GemMerge offers one button for each grade that can be
 * merged. The windows change no gems themselves; they draw what the partner holds whenever Fill
 * runs.
 */
#include "partner/Gems.h"
#include "partner/Words.h"
#include "partner/panels/PieceDetail.h"

// The windows in which gems are set, converted and merged.
namespace partner {
namespace {

// The window with the gem holes of the slot whose piece's details are open.
class GemSet : public Page {
public:
    void Start() override {
        for (int hole = 1; hole <= GemStone2::Sockets; hole++) {
            for (const char* button : {"Set", "Change"})
                Row(hole).At(button).OnClick([this, hole] { ShowSelectGemPanel(hole); });
            // Slot() is called at the press and not when the buttons are wired, since the window
            // serves whichever slot is open by then.
            Row(hole).At("Remove").OnClick([hole] { RemoveGem(ThePartner(), Slot(), hole); });
        }
        OnClick("Panel/OneKeySet", [] { OneKeySet(ThePartner(), Slot()); });
        OnClick("Panel/OneKeyRemove", [] { OneKeyRemove(ThePartner(), Slot()); });
    }
    // Otherwise the list of gems for one hole would still be open when the window is shown for
    // another slot.
    void Hidden() override { Hide("Panel/SelectGem"); }
    void Fill() override {
        for (int hole = 1; hole <= GemStone2::Sockets; hole++)
            DrawHole(Row(hole), hole);
    }

private:
    static std::size_t Slot() { return The<PieceDetail>().slot; }
    Object& Row(int hole) { return At("Panel/Gem_0" + Text(hole)); }

    static void DrawHole(Object& row, int hole) {
        const GemStone2& sockets = ThePartner().pc.gemList[Slot()];
        // The two are independent: a hole that holds a gem is drawn with it, and can be changed or
        // emptied, even if the partner's level is below the hole's. The level only decides whether
        // an empty hole can be filled.
        bool filled = HoldsGem(sockets, hole), open = ThePartner().pc.level >= LevelForHole(hole);
        if (filled) {
            const Item2& gem = CatalogueItem(sockets.Id(hole));
            DrawCell(row.At("Cell"), LookOf(gem));
            row.At("Text_03").SetText(GetQualityColor(gem) + " +" + Text(sockets.Att(hole)));
        } else {
            DrawEmptyCell(row.At("Cell"), Text(hole));
            row.At("Text_03").SetText(open ? "点击镶嵌宝石"
                                           : "<color=grey>" + Text(LevelForHole(hole)) + "级开放</color>");
        }
        row.At("Set").Show(open && !filled);
        row.At("Change").Show(filled);
        row.At("Remove").Show(filled);
    }

    void ShowSelectGemPanel(int hole) {
        // Only a hint; the list opens all the same, with the gems that GemsFor picks for this
        // hole.
        if (hole >= FirstEvilHole)
            ThePartner().world.ShowToast("宝石孔7、8、9只能镶嵌邪魔宝石");
        auto gems = GemsFor(ThePartner(), hole);
        FillEach(At("Panel/SelectGem"), "Button_0", gems.size(), [&](Object& button, std::size_t i) {
            button.SetText(GetQualityColor(*gems[i]) + "*" + Text(gems[i]->count) + "  +" + Text(gems[i]->att));
            // Keeps the hole and the gem's id by value, because both locals are gone by the time
            // of the press.
            button.SetOnClick([this, hole, id = gems[i]->id] {
                Hide("Panel/SelectGem");
                SetGem(ThePartner(), Slot(), hole, id);
            });
        });
        Show("Panel/SelectGem/Empty", gems.empty());
        Show("Panel/SelectGem");
    }
};

// Works in two steps told apart by curitem: null shows the gems to choose from, and a gem shows
// the kinds it can become.
class GemChange : public Page {
public:
    void Start() override {
        for (std::size_t kind = 0; kind < std::size(KindButtons); kind++)
            OnClick(KindButtons[kind], [this, kind] { Ask(ConvertibleKinds[kind]); });
        // Goes back one step: from a picked gem to the list, and from the list out of the window.
        OnClick("Return", [this] { curitem ? Pick(nullptr) : node.Hide(); });
    }
    void Shown() override { Pick(nullptr); }
    void Fill() override {
        auto gems = ThePartner().bag.StacksWhere(IsConvertible);
        FillEach(At("SelectPanel"), "Button ({})", gems.size(), [&](Object& cell, std::size_t i) {
            DrawCell(cell, LookOf(*gems[i]));
            cell.SetOnClick([this, gem = gems[i]] { Pick(gem); });
        });
        Show("SelectPanel", !curitem && !gems.empty());
        SetText("Text", curitem ? "点击转换可转换为对应的宝石\n并消耗一张宝石转换符\n" + HeldOfNeeded(curitem->id, 1) +
                                      "\n" + HeldOfNeeded(ids::ConversionCharm, 1)
                        : gems.empty() ? "背包里没有攻击、防御或生命宝石"
                                       : "请选择要转换的宝石");
        for (std::size_t kind = 0; kind < std::size(KindButtons); kind++) {
            // KindButtons and ConvertibleKinds go by the same index, so their orders must match.
            // The gem's own kind is left out, which leaves no conversion to itself.
            Show(KindButtons[kind], curitem && curitem->smallType != ConvertibleKinds[kind]);
            if (curitem)
                SetText(KindButtons[kind], curitem->smallType + "转换为" + std::string(ConvertibleKinds[kind]));
        }
    }

private:
    static constexpr const char* KindButtons[] = {"Attack", "Defence", "HP"};

    void Pick(Stack gem) {
        curitem = std::move(gem);
        Fill();
    }
    // Reached only from the kind buttons, which Fill shows only while a gem is picked, so curitem
    // isn't null here.
    void Ask(std::string_view kind) {
        ThePartner().world.Confirm("是否将" + GetQualityColor(*curitem) + "转换为" +
                                       GetQualityColor(Converted(*curitem, kind)),
                                   [gem = curitem, kind] { ConvertGem(ThePartner(), *gem, kind); });
    }

    Stack curitem;
};

class GemMerge : public Page {
public:
    void Fill() override {
        FillEach(node, "Button_0", HighestMergeableGrade, [](Object& button, std::size_t i) {
            // Buttons count from 0 and grades from 1: the first button merges grade 1 into grade
            // 2.
            int grade = static_cast<int>(i) + 1;
            std::int64_t made = MergeYield(ThePartner(), grade);
            button.At("Title").SetText(Text(grade) + "级 → " + Text(grade + 1) + "级");
            button.At("Note").SetText(made > 0 ? "<color=gold>可合成" + Text(made) + "个</color>" : "不足三个");
            // Set whatever the yield is, so a press with too few gems reaches MergeGem as well.
            button.SetOnClick([grade] { MergeGem(ThePartner(), grade); });
        });
    }
};

const Registered<GemSet> gemSet{"GemSet"};
const Registered<GemChange> gemChange{"GemChange2"};
const Registered<GemMerge> gemMerge{"GemMerge"};

}
}
