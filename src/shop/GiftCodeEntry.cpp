/*
 * Takes a gift code from the clipboard or the player's typing, reads the shared list of codes for
 * the role's area, and leaves the payout to ParseCDK. The window's answer closes the window and
 * runs the redeeming as a task on LoginRole, and one flag keeps a second request out while the
 * first waits for the list. A separate watchdog task looks twice for the window and opens it again
 * if it is still missing.
 */
#include "shop/GiftCodeEntry.h"
#include "engine/Application.h"
#include "engine/Strings.h"
#include "model/Batch.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "server/SharedRecord.h"
#include "shell/TextEntry.h"
#include "shell/UIManager.h"
#include "shop/GiftCode.h"

namespace {
constexpr int ShortestCode = 5, LongestPasted = 99;

bool alreadyNextCDK = true; // no code is on its way

Task Redeem(std::string code) {
    co_await GiftCodeEntry::GetCDK(std::move(code));
}

Task WaitCDK() {
    co_await RealSeconds(1);
    if (TextEntry::IsOpen())
        co_return;
    Game().ShowTipALL("检测到点击复制无反应，三秒钟后尝试自动修复");
    co_await RealSeconds(2);
    // A window that came up during these two seconds is left alone, with whatever has been typed
    // into it.
    if (TextEntry::IsOpen())
        co_return;
    GiftCodeEntry::CDK();
    Game().ShowTipALL("看到这个弹窗应该是修复成功了，还有问题的话手动点击一下旁边的复制就可以了，或者找群主");
}
}

void GiftCodeEntry::CDK() {
    std::string copied = OnOneLine(Application::Clipboard());
    auto redeem = [](const std::string& typed) {
        TextEntry::Close();
        // Blanks around the code are cut here, so they don't count towards the shortest length in
        // GetCDK.
        LoginRole::instance->Run(Redeem(std::string(Trim(typed))));
    };
    // A clipboard of 99 characters is offered as the text; one of 100 gives way to what
    // TextEntry::Typed() holds.
    TextEntry::Open({.title = "激活码兑换",
                     .placeholder = "请输入激活码",
                     .sure = "确认兑换",
                     .answer = redeem,
                     .text = CountCharacters(copied) <= LongestPasted ? copied : TextEntry::Typed(),
                     .selectsOnPress = true}); // what was copied may be no code
    if (!GameConfig::EditorVersion())
        Game().ShowTip("CDK以群里的机器人回复为主\n大多礼包都是有时间限制的\n每天都会有低保福利不要错过哦");
}

void GiftCodeEntry::WCDK() {
    // A window that has come up and is gone later was closed by the player.
    if (!TextEntry::IsOpen())
        UIManager::instance->Run(WaitCDK());
}

TaskOf<bool> GiftCodeEntry::GetCDK(std::string code) {
    // This has to come before the length check: both phrases have four characters and would be
    // turned away as too short.
    if (IsAreaPhrase(code)) {
        Game().ShowDialog(
            {.text = "换区将清空所有数据\n找回需要联系客服\n如确定要换区再回到刚刚的页面换区即可\n请谨慎操作",
             .insistent = true});
        co_return false;
    }
    if (CountCharacters(code) < ShortestCode) {
        Game().ShowTip(std::string("在群里回复“") + (code.empty() ? "礼包" : "CDK") + "”即可得到CDK...");
        co_return false;
    }
    if (!alreadyNextCDK) {
        Game().ShowRollTip("还没有准备好。。。");
        Game().ShowRollTip("长时间无反应需要重启游戏");
        co_return false;
    }
    // No co_await stands between the test of the flag and this switch, so two requests can't both
    // get past it. The flag stays down through the wait for the list.
    ScopedSwitch asking(alreadyNextCDK, false);
    int area = LoginRole::Merge(LoginRole::instance->pdd.areaId);
    SharedRecord<CDKList> gifts({.name = "CDKAccount",
                                 .area = area,
                                 .unreadable = "礼包系统异常，请联系群主解决2",
                                 .afterMessage = "需要重进游戏再点击兑换"});
    // The scene can change during this wait, so UIManager and the current role are looked at only
    // afterwards.
    auto codes = co_await gifts.Read();
    // Back in the login scene there is no bag; the code stays good.
    bool redeemed = codes && UIManager::instance && ParseCDK(*Player::current, *codes, code, ServerTime());
    co_return redeemed;
}

bool GiftCodeEntry::IsAreaPhrase(std::string_view text) {
    return Trim(text) == "我要换区" || Trim(text) == "altq";
}
