/*
 * Fills the top bar from the current role: name, level, portrait with its frame, and amounts.
 * UpdateTopUI can first recalculate the role and then tell the panels that it changed, in that
 * order, so that panels and labels both read the role after the recalculation.
 */
#include "engine/Numbers.h"
#include "engine/Object.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/Portraits.h"
#include "server/LoginRole.h"
#include "shell/Panel.h"
#include "shell/UIManager.h"

namespace {
std::string LabelledAmount(const std::string& label, const std::string& amount) {
    return label + "<color=gold>" + amount + "</color>";
}

// Shows the frame around the portrait; 0 is none.
void ChangeIconSide(Object& top, int frame) {
    constexpr int LastPlainFrame = 800299;
    Object &plain = top.At("iconSide"), &grand = top.At("iconSide2");
    // 800299 still uses "iconSide", 800300 already "iconSide2". The loop below hides the other
    // one, so a change of kind leaves no second frame behind.
    Object& used = frame > LastPlainFrame ? grand : plain;
    for (Object* widget : {&plain, &grand})
        widget->Show(widget == &used && frame != 0);
    if (frame != 0)
        used.SetSprite("icon/Head Frames/" + numbers::Text(frame));
}
}

void UIManager::UpdateTopUI(bool down, bool calculation) {
    Player& role = *Player::current;
    if (calculation)
        role.CalculateBaseAttribute();
    if (down)
        Panel::Tell(&Panel::RoleChanged, false);
    // 50 of 200 gives 25.00%. A role without a maximum shows 0 instead of dividing by zero.
    double reached = role.maxExp > 0 ? role.Exp() / role.maxExp * 100 : 0;
    SetText("Top/nickname", "Lv." + numbers::WholeText(role.level) + " " + role.nickName + "  (" +
                                numbers::Fixed(reached, 2) + "%) " + role.GetVIP());
    At("Top/Icon").SetSprite(PortraitPath(role.iconpath));
    ChangeIconSide(At("Top"), role.iconside);
    SetText("Top/art", "门派:" + role.artstr);
    SetText("Top/ce", LabelledAmount("战力:", ConvertNum3(role.ce2)));
    SetText("Top/gold", LabelledAmount("金币:", ConvertNum3(role.Gold())));
    // The number format drops the sign, and ingots can be owed.
    SetText("Top/magiccoin", LabelledAmount("元宝:", (role.yB() < 0 ? "-" : "") + ConvertNum3(role.yB())));
    SetText("Top/Button/ver", LoginRole::GetVersion());
}
