/*
 * Shows the odds of enhancing a slot and makes the attempts. The slot is read from PieceDetail at
 * each use, so this window holds just one thing of its own, the chosen blessing's id, where ""
 * means none. Choosing a blessing runs Fill again, because the success rate depends on it.
 */
#include "partner/Enhancement.h"
#include "partner/Words.h"
#include "partner/panels/PieceDetail.h"

namespace partner {
namespace {

constexpr auto Chooser = "Panel/SelectBless";

// The window that enhances the slot of the piece whose details are open.
class EnhanceEquipment : public Page {
public:
    void Start() override {
        OnClick("Panel/Sure", [this] { Try(); });
        OnClick("Panel/BlessingProp", [this] { ShowBlessingProp(); });
        for (const char* button : {"BG", "Panel/Return"})
            OnClick(button, [this] { CloseSelectBless(); });
        At(Chooser).At("None").OnClick([this] { Choose(""); });
    }
    // Drops the blessing chosen last time, so that one picked for another slot isn't spent here.
    // Choose also fills the window.
    void Shown() override { Choose(""); }

    void Fill() override {
        const PieceDetail& detail = The<PieceDetail>();
        int enhancement = ThePartner().pc.strongList[detail.slot];
        // The chance is in hundredths of a percent: 2550 is written as 25.50%. The cap keeps a
        // larger sum from showing more than 100%.
        int chance = std::min(GetPerson(ThePartner(), detail.slot, blessingID), 10'000);
        auto line = [](const std::string& name, const std::string& value) {
            return "<color=yellow>" + name + "</color>" + value;
        };
        SetText("Panel/Level", "+" + Text(enhancement));
        At("Panel/Bar").SetFill(static_cast<float>(enhancement) / HighestEnhancement);
        SetText("Panel/Text_02", line("需要强化的装备:", GetQualityColor(*detail.curE)) +
                                     line("\n装备目前强化等级:", Text(enhancement)) +
                                     line("\n强化必要材料:1/", Stones()) +
                                     line("\n使用祝福道具:", blessingID.empty() ? "无" : HeldOfNeeded(blessingID, 1)) +
                                     line("\n强化成功率:", numbers::Fixed(chance / 100.0, 2) + "%"));
        SetText("Panel/Text_01",
                enhancement < LevelLossFrom
                    ? "角色80级以上可以强化装备\n使装备的基础属性增加"
                    : Red("强化等级>=12时\n失败有" + Text(ThePartner().pc.log.equipReduce) + "%概率会掉1级"));
    }

private:
    static std::string Stones() {
        std::int64_t held = ThePartner().bag.Count(ids::StrengthenStone);
        return (held > 0 ? Text(held) : Red("0")) + " " + GetQualityColor(CatalogueItem(ids::StrengthenStone));
    }

    // Closes one layer a press: the list of blessings if it is open, otherwise the whole window.
    void CloseSelectBless() { (At(Chooser).IsShown() ? At(Chooser) : node).Hide(); }

    void ShowBlessingProp() {
        // The same button opens and closes the list, so an open one is hidden before the slot's
        // level is looked at.
        std::size_t slot = The<PieceDetail>().slot;
        if (At(Chooser).IsShown())
            return Hide(Chooser);
        if (ThePartner().pc.strongList[slot] < BlessableFrom)
            return ThePartner().world.ShowTip(TooEarlyToBless);
        auto blessings = BlessingsFor(ThePartner(), slot);
        FillEach(At(Chooser), "Button_", blessings.size(), [&](Object& button, std::size_t i) {
            button.SetText(GetQualityColor(*blessings[i]) + "*" + Text(blessings[i]->count));
            // Holds the stack by value, because the button is pressed after the local list is
            // gone.
            button.SetOnClick([this, blessing = blessings[i]] {
                ThePartner().world.ShowToast("你选择了" + GetQualityColor(*blessing));
                Choose(blessing->id);
            });
        });
        At(Chooser).At("Empty").Show(blessings.empty());
        Show(Chooser);
    }

    void Choose(const std::string& blessing) {
        blessingID = blessing;
        Hide(Chooser);
        Fill();
    }

    void Try() {
        // With the list still open, a press only closes it, so no attempt is made before the
        // player has seen the chosen blessing and its rate.
        if (At(Chooser).IsShown())
            return Hide(Chooser);
        Attempt attempt = Enhance(ThePartner(), The<PieceDetail>().slot, blessingID);
        if (attempt == Attempt::Last)
            node.Hide();
        // The blessing stays chosen, so that the next press can't be an unguarded attempt by mistake.
        else if (attempt == Attempt::Made && !blessingID.empty() && ThePartner().bag.Count(blessingID) == 0)
            ThePartner().world.ShowTip("警告！祝福道具已经用完:" + GetQualityColor(CatalogueItem(blessingID)));
    }

    std::string blessingID;
};

const Registered<EnhanceEquipment> registered{"EnhanceEquipment"};

}
}
