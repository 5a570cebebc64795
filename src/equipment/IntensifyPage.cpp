/*
 * Lets the player choose an aid and try to intensify a piece again and again without leaving the
 * page. The state of the tries lives in work, which Begin creates anew for each opening; the page
 * reads the aid from it and hands clicks on Sure to Try. Each choice of an aid and each try ends
 * in UpdateIntensifySituation, which redraws the piece, the expected gain and the price.
 */
#include "equipment/IntensifyPage.h"
#include "engine/Numbers.h"
#include "inventory/ItemSlot.h"
#include "model/Brief.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "progression/Looks.h"

namespace {
constexpr std::size_t AidsOffered = 8;

const Registered<IntensifyPage> registered{"IntensifyPage"};

std::string Line(const char* label, const std::string& value) {
    return std::string("<color=yellow>") + label + ":</color>" + value;
}
}

void IntensifyPage::Start() {
    OnClick("AddSpecial", [this] { OfferAids(); });
    OnClick("AddPanel/None", [this] { ChooseAid(""); });
    OnClick("Sure", [this] {
        // The page is redrawn even if the try was refused, since a refusal can drop the aid.
        work->Try();
        UpdateIntensifySituation();
    });
}

void IntensifyPage::Begin() {
    // A new Intensifying forgets the aid and the warning of the previous opening. It must exist
    // before ChooseAid, which writes into it and also does the first drawing.
    work.emplace(piece);
    ChooseAid("");
}

void IntensifyPage::UpdateIntensifySituation() {
    ShowInSlot(At("Cell"), *piece);
    SetText("Name", Line("需要强化的装备", GetQualityColor(*piece)));
    SetText("Level", Line("装备目前强化等级", numbers::Text(piece->intensifyLV)));
    // Steps count from 0, so level 3 lights the steps 0, 1 and 2.
    for (Object* step : At("Steps").Children())
        SetChosen(*step, static_cast<float>(step->Index()) < piece->intensifyLV);

    // The preview works on a copy and stops at TopIntensify, so at the top it compares the piece
    // with its own level.
    Equipment raised = *piece;
    raised.intensifyLV = std::min(raised.intensifyLV + 1, TopIntensify);
    ShowGain(raised);
    ShowPrice();
}

void IntensifyPage::ShowPrice() {
    const Player& role = *Player::current;
    const LevelUp& row = IntensifyRow(*piece);
    bool top = piece->intensifyLV >= TopIntensify;
    SetText("Rate", top ? "已经强化到极限了" : Line("强化成功率", numbers::WholeText(row.intensifyRate) + "%"));
    SetText("Material", Held(IntensifyStone) > 0 ? Line("强化该装备需要", IntensifyStone)
                                                 : "<color=red>强化该装备需要:强化石</color>");
    SetText("Stones", OwnedOfNeeded(Held(IntensifyStone), 1));
    SetText("CostGold", Line("需要金币", ConvertNum2(row.intensifyGold)));
    SetText("MyGold", role.Gold() > row.intensifyGold ? Line("拥有金币", ConvertNum2(role.Gold()))
                                                      : "<color=red>拥有金币</color>" + ConvertNum2(role.Gold()));
    // The warning shows at the levels where LevelsLost can take something, from 10 up to the one
    // below the top.
    bool risky = !top && piece->intensifyLV > LastSafeIntensify;
    SetText("FaildTip", risky ? "<color=red>强化失败有机率掉1到2级</color>" : "");
    double aids = Held(work->aid);
    SetText("SpecialProp", Line("辅助道具", aids > 0 ? work->aid : "无"));
    SetText("Aids", aids > 0 ? "还有" + numbers::Text(aids) : "");
}

void IntensifyPage::OfferAids() {
    auto aids = IntensifyAids();
    Show("AddPanel", !aids.empty());
    if (aids.empty())
        return Game().ShowRollTip("没有可用的辅助道具");
    // The panel has a fixed number of places: those without an aid are hidden, and aids beyond the
    // eighth are not offered.
    for (std::size_t i = 0; i < AidsOffered; i++) {
        Object& offer = At("AddPanel/UsePropItem" + std::to_string(i));
        offer.Show(i < aids.size());
        if (i >= aids.size())
            continue;
        offer.SetText(aids[i]->nickName + " * " + QuantityText(aids[i]->Count()));
        // The handler keeps the name rather than the stack, because Intensifying looks its aid up
        // in the bag by name at each try.
        offer.SetOnClick([this, aid = aids[i]->nickName] { ChooseAid(aid); });
    }
}

void IntensifyPage::ChooseAid(std::string aid) {
    work->aid = std::move(aid);
    Hide("AddPanel");
    UpdateIntensifySituation();
}
