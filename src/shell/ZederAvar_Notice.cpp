/*
 * Waits for the server's notice, hands it to the panels, and turns away versions that it doesn't
 * admit. ShowNotice and CheckVersion both read it through ReadNotice, which also fills `op` with
 * the group that AskForUpdate and AddGroup need. A refusal sets `oldversion`, and from then on
 * Update brings the prompt back whenever no dialog is open.
 */
#include "engine/Application.h"
#include "engine/Numbers.h"
#include "engine/Object.h"
#include "engine/Strings.h"
#include "model/GameConfig.h"
#include "server/LoginRole.h"
#include "shell/NoticeText.h"
#include "shell/Panel.h"
#include "shell/ZederAvar.h"

namespace {
constexpr double MostVersionsAhead = 20; // how many versions a client may be ahead of the notice

double NewestVersion() {
    return VersionNumber(LoginRole::instance->notice->playerData2);
}

// Negative when the client is older than the notice, positive when the server lags behind.
double VersionsAhead() {
    return VersionNumber(Application::Version()) - NewestVersion();
}

// Reads the notice, and takes over from it where the players' group is.
NoticeText ReadNotice(OtherPlat& op) {
    auto notice = NoticeText::Latest();
    op.up = notice.up;
    op.ggroup = notice.group;
    op.url = notice.groupLink;
    return notice;
}
}

Task ZederAvar::ShowNotice() {
    // Looks again every second of real time, so a paused game doesn't hold it up. A notice whose
    // first text is empty counts as not yet there.
    while (!LoginRole::instance || !LoginRole::instance->notice || LoginRole::instance->notice->playerData1.empty())
        co_await RealSeconds(1);

    NoticeText notice = ReadNotice(op);
    hof = notice.HallOfFame(LoginRole::instance->pdd.areaId);
    Panel::Tell(&Panel::NoticeRead, notice);
}

bool ZederAvar::CheckVersion() {
    if (!LoginRole::instance || !LoginRole::instance->notice) {
        notifier->ShowTip("公告获取失败");
        return false;
    }
    // With 100 as the newest version, 100 to 120 are admitted; 99 and 121 are refused.
    if (VersionsAhead() >= 0 && VersionsAhead() <= MostVersionsAhead)
        return true;
    oldversion = true;
    ReadNotice(op); // the prompt sends the player to the group
    AskForUpdate();
    Run(ShowNotice());
    return false;
}

// Shows a dialog that the player can't get past: each button that closes it leads out of the game, and it comes back.
void ZederAvar::AskForUpdate() {
    bool ahead = VersionsAhead() > 0;
    std::string ways = "可以加群<color=orange>" + op.ggroup + "</color>下载" +
                       (ahead ? "\n或者前往Tap下载即可\n\n服务器比游戏旧，请群主更新服务器"
                              : "\n\n电脑上：先退出，在游戏的源码文件夹里运行\ngit pull --autostash\n再照常启动");
    notifier->ShowTip("更新时不要卸载，覆盖安装即可\n当前版本为" + LoginRole::GetVersion() + "\n<color=red>最新版本为" +
                      numbers::Text(NewestVersion()) + "</color>\n" + ways +
                      (InLoginScene() ? "" : "\n更新之前，进度不再保存"));
    // While dialogs are muted, ShowTip opens none, and there are no buttons to set up. Update
    // tries again in a later frame.
    if (!notifier->OpenDialog())
        return;
    Object& dialog = *notifier->OpenDialog();
    dialog.At("Beside").SetInteractable(false);
    auto offer = [&dialog](const char* name, const char* label, bool shown, std::function<void()> action) {
        Object& button = dialog.At(name);
        button.Show(shown);
        button.SetText(label);
        button.OnClick(std::move(action));
    };
    offer("Cancel", "退出", true, [] { Application::Quit(); });
    offer("Return", "加群", op.addGroup, [this] { AddGroup(); });
    // Elsewhere than on iOS, a client that is too old gets no download button, as the text above
    // tells it to update from the source folder.
    offer("Other", "下载", !DownloadUrl().empty() && (ahead || GameConfig::IOS()), [this] { UpDateFile(); });
}

std::string ZederAvar::DownloadUrl() {
    return Application::Setting(GameConfig::IOS() ? "betaPage" : "storePage");
}

void ZederAvar::UpDateFile() {
    OpenURL(DownloadUrl());
}

std::string ZederAvar::SisterGameUrl() {
    return Application::Setting("sisterPage");
}

void ZederAvar::OpenUrlQLMK() {
    OpenURL(SisterGameUrl());
}

// Links come from settings and from the notice, so blanks around them are cut off here for all
// callers.
void ZederAvar::OpenURL(std::string_view url) {
    Application::OpenLink(std::string(Trim(url)));
}

void ZederAvar::AddGroup() {
    OpenURL(op.url);
}
