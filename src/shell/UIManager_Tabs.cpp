#include "engine/Controls.h"
#include "engine/Random.h"
#include "model/Player.h"
#include "server/LoginRole.h"
#include "shell/TabBar.h"
#include "shell/TabPage.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"
#include <algorithm>
#include <array>

namespace {
constexpr float FirstHomeLevel = 50, FirstPartnerLevel = 70;
constexpr int QuickSpeed = 10;

// Advice comes now and then when the fight tab opens; most times the player is only greeted.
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
                                  "如果vip升级了可以在祝福界面右下角的vip处领取vip礼包~",
                                  "更新游戏正确的方法是覆盖安装~",
                                  "所有食物单个数量不要超过5000",
                                  "云存档可以把你的存档放到服务器~",
                                  "手机丢失或者卸载游戏都可以通过id找回~",
                                  "点击头像，右下角，可以复制自己的id~"};
constexpr int Greetings = 23; // for one of each advice

std::string Welcome() {
    constexpr int Advices = std::size(Advice);
    int drawn = Random::Whole(0, Advices + Greetings - 1);
    return drawn < Advices ? Advice[drawn] : "欢迎回来~";
}
}

void UIManager::RegisterDownFunction() {
    SelectDownFuction("Fight");
    for (const char* tab : {"Fight", "Role", "Article", "Shop"})
        OnClick(std::string("DownFunction/") + tab, [this, tab] { SelectDownFuction(tab); });
    auto opened = [](float level, const char* refusal) {
        if (Player::current->level >= level)
            return true;
        ZederAvar::instance->ShowTip(refusal);
        return ZederAvar::EditorVersion();
    };
    OnClick("DownFunction/Other", [this, opened] {
        if (opened(FirstHomeLevel, "50级开放洞府"))
            SelectDownFuction("Other");
    });
    OnClick("DownFunction/Partner", [this, opened] {
        SetTime(1);
        if (opened(FirstPartnerLevel, "70级开放伙伴"))
            OpenPartner();
    });
}

void UIManager::SelectDownFuction(std::string nowselect) {
    if (std::find(Tabs.begin(), Tabs.end(), nowselect) == Tabs.end())
        nowselect = "Fight";
    bool fight = nowselect == "Fight", role = nowselect == "Role";
    LoginRole::instance->PlayMusicByName("Normal");
    if (std::exchange(nows, nowselect) != nowselect)
        LoginRole::instance->GetTime(0, false);
    Player::current->CalculateBaseAttribute();

    for (const char* tab : Tabs) {
        Show(std::string("UpFunction/FunctionBar_") + tab, tab == nowselect);
        Show(tab, tab == nowselect);
    }
    CloseOverlays();
    ChooseTab(At("DownFunction"), nowselect);
    // pending: GangJoin::IsJoin

    nowselectSign = role ? 1 : 2;
    ZederAvar::instance->mainUI = role;
    if (!fight)
        Player::current->quickFight = false;
    SetTime(Player::current->quickFight ? QuickSpeed : 1);

    Show("MuteBG", nowselect == "Shop");
    if (TabPage* page = At(nowselect).Get<TabPage>())
        page->Open();
    if (fight)
        ZederAvar::instance->Run(ZederAvar::instance->AdjustmentLog("<color=red>" + Welcome() + "</color>"));
}

void UIManager::CloseOverlays() {
    for (const char* overlay : {"Partner", "ShowObject", "Activity", "Fight/Tip", "Fight/OutField"})
        if (Object* open = node.Find(overlay))
            open->Hide();
}

void UIManager::OpenPartner() {
    CloseOverlays();
    Show("Partner");
    ChooseTab(At("DownFunction"), "Partner");
    // pending: UIManager2::UpdateTopUI
}
