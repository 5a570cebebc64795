/*
 * Wires the tool window's buttons once in Start and refreshes what depends on the platform each
 * time the window is shown. Most buttons hand over to another panel or to a shared service. Those
 * wired through `instead` close this window first, while the rest leave it open underneath.
 */
#include "screens/QuickTools.h"
#include "engine/Application.h"
#include "equipment/GemView.h"
#include "equipment/GodSets.h"
#include "inventory/QuickEat.h"
#include "model/World.h"
#include "persistence/PlayerInfo.h"
#include "screens/Strategy.h"
#include "shell/Panel.h"
#include "shell/ZederAvar.h"

namespace {
const Registered<QuickTools> registered{"QuickTools"};

void CopyLog() {
    Application::SetClipboard(OnCanvas("Fight/BigLog/Viewport/Content").Text());
    Game().ShowRollTip("战斗记录已经复制到剪贴板");
}

void Save() {
    Game().SaveGame(false);
    // Read after SaveGame, so that the message tells how this save went.
    Game().ShowRollTip(PlayerInfo::unwritten ? "没有保存" : "保存完毕");
}
}

void QuickTools::Start() {
    // A tool with a window of its own replaces this one.
    auto instead = [this](const char* button, const std::function<void()>& open) {
        // The handler keeps its own copy of `open`, because the parameter is gone by the time the
        // button is pressed.
        OnClick(button, [this, open] {
            node.Hide();
            open();
        });
    };
    instead("Strategy", [] { OnCanvas("DragPanel2/Introduction").Get<Strategy>()->ShowBeginning(); });
    instead("SetResolutionButton", [] { OnCanvas("DragPanel2/SetResolution").Show(); });
    instead("ChangeStone", [] { OnCanvas("DragPanel2/ShopMan").Show(); });
    instead("FixMan", FixMan);
    instead("MyGem", [] { GemView::instance->ShowOwn(); });
    instead("QuickEat", [] { QuickEatSure1(true); });
    // This window stays open below the notice: the village head tells the player to press 返回 twice.
    OnClick("Notice", [] { OnCanvas("Notice").Show(); });
    OnClick("FightScore", [this] { Show("FsPanle"); });
    OnClick("LogFightText", CopyLog);
    OnClick("ClearLog", [] { ZederAvar::instance->notifier->ClearLog(); });
    OnClick("SaveGame", Save);
    OnClick("ExitGame", [] { ZederAvar::instance->BtnQuitClick(true); });
    OnClick("Addgroup", [] { ZederAvar::instance->AddGroup(); });
}

void QuickTools::Shown() {
    const OtherPlat& platform = ZederAvar::instance->op;
    // The score panel may still be open from the last visit, so the window starts without it.
    Hide("FsPanle");
    // One of the two is shown, never both: the button where the platform has a group link, the
    // substitute where it has none.
    Show("Addgroup", platform.HasGroupLink());
    Show("NoGroup", !platform.HasGroupLink());
    SetText("Addgroup", "点击加群，如没有反应需要手动搜索<color=red>" + platform.ggroup + "</color>");
}
