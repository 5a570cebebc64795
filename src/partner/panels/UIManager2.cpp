#include "partner/panels/UIManager2.h"
#include "engine/Application.h"
#include "engine/Random.h"
#include "model/GameConfig.h"
#include "model/World.h"
#include "partner/Growth.h"
#include "partner/Standing.h"
#include "partner/Words.h"
#include "partner/panels/Plant.h"
#include "partner/panels/SpeedItem.h"
#include "server/LoginRole.h"
#include "shell/Pages.h"
#include "shell/UIManager.h"

namespace partner {
namespace {

const Registered<UIManager2> registered{"UIManager2"};

std::string WelcomeLine() {
    constexpr int PlainOnes = 23;
    constexpr const char* Advice[] = {"上线10分钟，挂机24小时~",
                                      "有任何问题都可以找群主解决~",
                                      "遇到不正常的情况（bug）可以反馈给群主领取奖励~",
                                      "熬死大佬，你就是大佬~",
                                      "多和群里玩家交流可以避免踩坑~",
                                      "多看攻略哦~",
                                      "签到第31天会获得3000的vip积分~",
                                      "签到第61天会获得5000的vip积分~",
                                      "签到第91天会获得10000的vip积分~",
                                      "签到第91天以上每30天会获得10000vip积分~",
                                      "每签到360天可以找群主领取648充值，和普通充值一样的~",
                                      "更新游戏正确的方法是覆盖安装~",
                                      "云存档可以把你的存档放到服务器~",
                                      "手机丢失或者卸载游戏都可以通过id找回~",
                                      "点击头像，右下角，可以复制自己的id~"};
    int drawn = Random::Whole(-PlainOnes, static_cast<int>(std::size(Advice)) - 1);
    return drawn < 0 ? "欢迎回来~" : Advice[drawn];
}

std::string Worth(float number) {
    return "<color=gold>" + ConvertNum2(number) + "</color>";
}

}

void UIManager2::Enter() {
    OnCanvas("DownFunction/Partner").OnClick([this] { Open(); });
}

void UIManager2::Start() {
    WirePages(At("DownFunction"), [this](const std::string& page) { SelectionDownFunction(page); });
    OnClick("HeadBG/ID", [this] { CopyId(); });
    SetText("TopUI/Version", LoginRole::GetVersion());
}

void UIManager2::Open() {
    if (!Mine().speedIn)
        Game().SetTime(1);
    if (Player::current->level < RoleLevelForPartner) {
        Game().ShowTip("70级开放伙伴");
        if (!GameConfig::EditorVersion())
            return;
    }
    Player::current->quickFight = false;
    Panel::Tell(&Panel::TabChosen, node.name);
    ChooseTab(OnCanvas("DownFunction"), node.name);
    Mine().FollowRoleName();
    node.Show();
    SelectionDownFunction("Fight");
}

void UIManager2::TabChosen(const std::string& tab) {
    if (tab != node.name && node.Shown())
        Close();
}

void UIManager2::Leave() {
    const std::string& tab = UIManager::instance->nows;
    if (!The<SpeedItem>().AllowsTab(tab))
        return;
    Close();
    ChooseTab(OnCanvas("DownFunction"), tab);
}

void UIManager2::Close() {
    node.Hide();
    Game().UpdateTopUI(true, true); // the role has grown with its partner
}

void UIManager2::SelectionDownFunction(const std::string& nowselect) {
    oldSelect = nowselect;
    UpdateATT(Mine());
    ShowOneOf(node, At("DownFunction"), nowselect);
    Mine().world.Changed();
    if (nowselect == "Fight")
        Mine().world.AddChat(Red(WelcomeLine()));
    if (nowselect == "Role" && !std::exchange(getxiulian, true))
        The<Plant>().PlantIE();
}

void UIManager2::OpenBagInFight() {
    Hide("Fight");
    Show("Bag");
}

void UIManager2::Fill() {
    const PlayerCopy& pc = Mine().pc;
    SetSprite(At("TopUI/Portrait"), PortraitOf(pc));
    SetText("TopUI/Nick", Lv(pc.level) + " " + pc.nick + "(" + ToPercent(pc.exp / pc.maxExp) + ")" + GetVIP(pc));
    SetText("TopUI/CE", "战力：" + Worth(pc.CE3));
    SetText("TopUI/Title", GetJobStr(pc));
    SetText("TopUI/Lingshi/TextCenter", ConvertNum2(pc.lingshi));
    SetText("TopUI/Gold/TextCenter", ConvertNum2(pc.gold));
    Show("TopUI/Unsigned", !SignedToday(pc));
    Show("DownFunction/Other", pc.level >= HomeLevel);
}

void UIManager2::CopyId() {
    if (!GameConfig::IOS())
        Application::SetClipboard(Text(LoginRole::instance->pdd.roleId));
    Mine().world.ShowTip("你的ID已经复制到剪切板，请不要随意告诉他人，有盗号风险");
}

}
