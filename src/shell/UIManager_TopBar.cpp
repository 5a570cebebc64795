#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "screens/RolePanel.h"
#include "server/Ranking.h"
#include "shell/Setting.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"

namespace {
std::string Worth(const std::string& label, const std::string& amount) {
    return label + "<color=gold>" + amount + "</color>";
}
}

void UIManager::RegisterTopFunction() {
    // pending: ZederAvar::ShowPayShop
    OnClick("Top/RankingPanel", [this] { At("TopPanel/RankingPanel").Get<Ranking>()->OpenRank(); });
    OnClick("Top/SettingPanel", [this] { Show("TopPanel/SettingPanel"); });
    At("TopPanel/SettingPanel").Get<Setting>()->Init();
    OnClick("Top/DetailInfo", [this] {
        SelectDownFuction("Role");
        UpdatePlayerInformation(true);
    });
}

void UIManager::UpdateTopUI(bool down, bool calculation) {
    Player& role = *Player::current;
    if (calculation)
        role.CalculateBaseAttribute();
    if (down)
        UpdatePlayerInformation(false);
    double reached = role.maxExp > 0 ? role.Exp() / role.maxExp * 100 : 0;
    SetText("Top/nickname", "Lv." + numbers::Text(numbers::ToInt(role.level)) + " " + role.nickName + "  (" +
                                numbers::Fixed(reached, 2) + "%) " + role.GetVIP());
    SetText("Top/art", "门派:" + role.artstr);
    SetText("Top/ce", Worth("战力:", ConvertNum3(role.ce2)));
    SetText("Top/gold", Worth("金币:", ConvertNum3(role.Gold())));
    // The number format drops the sign, and ingots can be owed.
    SetText("Top/magiccoin", Worth("元宝:", (role.yB() < 0 ? "-" : "") + ConvertNum3(role.yB())));
    SetText("Top/Button/ver", ZederAvar::GetVersion());
}

void UIManager::UpdatePlayerInformation(bool details) {
    At("Role").Get<RolePanel>()->UpdatePlayerInformation(details);
}
