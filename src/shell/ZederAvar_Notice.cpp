#include "activities/GetNetTime.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "persistence/EncryptionCode.h"
#include "server/LoginRole.h"
#include "shell/GameConfig.h"
#include "shell/Loading.h"
#include "shell/NoticePanel.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"

namespace {
constexpr double GreatestLead = 20; // a client may be so many versions ahead of the notice

double VersionNumber(std::string_view version) {
    return numbers::Parse(Replace(version, ".", ""));
}
}

Task ZederAvar::ShowNotice() {
    while (!LoginRole::instance || !LoginRole::instance->notice || LoginRole::instance->notice->playerData1.empty())
        co_await RealSeconds(1);

    auto notice = NoticeText::Read(EncryptionCode::Decrypt(LoginRole::instance->notice->playerData1));
    op.up = notice.up;
    op.ggroup = notice.group;
    op.url = notice.groupLink;
    hof = notice.HallOfFame(LoginRole::instance->pdd.areaId);
    canvas->At("Notice").Get<NoticePanel>()->Fill(notice);
    if (InLoginScene())
        co_return;
    canvas->At("Envelope").Get<Envelope>()->Fill(notice);
    if (IOS())
        ApplyIosSwitches(notice.news);
    else
        canvas->At("Top/PayShop").Show(GameConfig::tapVersion() == 2);
    // pending: ClosePay::Close
}

// Field 3 of the notice says what the store's testers may see: the notice, the pay button and the gift codes; and of
// which version. Everybody else's client shows them all.
void ZederAvar::ApplyIosSwitches(std::string_view field) {
    auto entries = Split(field, "=");
    entries.resize(5);
    bool free = entries[3] != Application::Version();
    canvas->At("DragPanel/Notice").Show(free || entries[0] == "1");
    if (!free && entries[0] != "1")
        canvas->At("Notice").Hide();
    canvas->At("Top/PayShop").Show(VersionNumber(Application::Version()) >= 1000 && (free || entries[1] == "1"));
    canvas->At("Role/State/BGClick/CDK").Show(free || entries[2] == "1");
    payTip = entries[4];
}

void ZederAvar::CheckVersion(bool sign) {
    if (sign)
        GetNetTime::instance->Sign();
    if (!LoginRole::instance || !LoginRole::instance->notice) {
        ShowTip("公告获取失败");
        return;
    }
    double newVersion = VersionNumber(LoginRole::instance->notice->playerData2);
    double lead = VersionNumber(Application::Version()) - newVersion;
    if (lead < 0 || lead > GreatestLead) {
        oldversion = true;
        Run(ShowNotice());
        AskForUpdate(newVersion, lead > 0);
    } else if (Loading* loading = node.Get<Loading>()) {
        loading->startGame();
    }
}

// The player can't get past this dialog: each of its buttons leads out of the game, and it stays.
void ZederAvar::AskForUpdate(double newVersion, bool ahead) {
    std::string group = "可以加群<color=orange>" + op.ggroup + "</color>下载";
    ShowTip("更新时不要卸载，覆盖安装即可\n当前版本为" + GetVersion() + "\n<color=red>最新版本为" +
            numbers::Text(newVersion) + "</color>\n" + group + (ahead ? "\n或者前往Tap下载即可" : ""));
    if (!go)
        return;
    Object& dialog = *go;
    dialog.At("Beside").SetInteractable(false);
    auto offer = [&dialog](const char* name, const char* label, bool shown, std::function<void()> action) {
        Object& button = dialog.At(name);
        button.Show(shown);
        button.SetText(label);
        button.OnClick([&dialog, action = std::move(action)] {
            action();
            dialog.Show();
        });
    };
    offer("Cancel", "退出", true, [] { Application::Quit(); });
    offer("Return", "加群", op.addGroup, [this] { AddGroup(); });
    offer("Other", "下载", op.addGroup && (ahead || IOS()), [this] { UpDateFile(); });
}

void ZederAvar::UpDateFile() {
    OpenURL(Application::Setting(IOS() ? "betaPage" : "storePage"));
}

void ZederAvar::OpenURL(std::string_view url) {
    Application::OpenLink(std::string(Trim(url)));
}

void ZederAvar::AddGroup() {
    OpenURL(op.url);
}

void ZederAvar::OpenUrlQLMK() {
    OpenURL(Application::Setting("sisterGamePage"));
}

void ZederAvar::OtherPlog2() {
    for (const char* path : {"VIPViewPanel/GM", "Other/About/ContackGM", "Other/About/AddGroup",
                             "Other/About/UpdateFile", "Other/About/Update", "Role/Gang/Content/GangList/AddGroup"})
        if (Object* button = canvas->Find(path))
            button->Show(op.addContackGM);
}
