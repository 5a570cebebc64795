#include "screens/NoticePanel.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "engine/Scene.h"
#include "engine/Strings.h"
#include "model/GameConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/ZederAvar.h"
#include "shop/GiftCodeEntry.h"
#include "shop/PayPanel.h"

namespace {
constexpr auto KeptClosed = "NoShowNotice", PictureSeen = "showPng"; // preferences; 1 is yes
constexpr int GiftButtons = 10;

const Registered<NoticePanel> notice{"NoticePanel"};
const Registered<Envelope> envelope{"Envelope"};
const Registered<NoticeSwitches> switches{"NoticeSwitches"};

// Redeems a gift, then marks its button. The button is given by its path, since the scene may have changed by then.
Task Claim(std::string path, NoticeText::Gift gift) {
    bool redeemed = co_await GiftCodeEntry::GetCDK(gift.code);
    if (!redeemed)
        co_return;
    if (Object* button = Scene::Find(path)) {
        button->SetText(gift.line + "<color=red>已领取</color>");
        button->SetInteractable(false);
    }
}

}

void NoticePanel::Created() {
    OnClick("Return", [this] {
        node.Hide();
        Game().UpdateTopUI(true, true);
    });
}

void NoticePanel::NoticeRead(const NoticeText& notice) {
    SetText("Scroll View/Viewport/Content/Text", notice.greeting + notice.news + notice.gifts + notice.closing);

    Toggle& keepClosed = *At("Toggle").Get<Toggle>();
    keepClosed.SetQuietly(Preferences::GetInt(KeptClosed) == 1);
    keepClosed.onChange.Set([](bool closed) { Preferences::SetInt(KeptClosed, closed); });

    ZederAvar* scene = ZederAvar::instance;
    Show("AddGroup", scene->op.HasGroupLink());
    At("AddGroup").SetOnClick([scene] {
        Game().ShowTip("正在跳转中，游戏会打开浏览器，然后转入QQ，点击申请即可\n如果点击无反应可以输入QQ群号查找");
        scene->AddGroup();
    });
    At("AboutGame").SetOnClick([this] { ShowAbout(); });

    // A greeting at the first start on Windows.
    bool first =
        Application::CurrentPlatform() == Application::Platform::Windows && Preferences::GetInt(PictureSeen) == 0;
    Show("Image", first);
    if (first)
        Preferences::SetInt(PictureSeen, 1);
    node.Show(!keepClosed.IsOn());
    if (ZederAvar::oldversion) // above the prompt to update, as it may say what is new
        node.ToFront();
}

void NoticePanel::ShowAbout() {
    ZederAvar* scene = ZederAvar::instance;
    bool contact = scene->op.addContackGM;
    std::string author = Application::Setting("author");
    std::string text = (author.empty() ? "" : "作者：" + author + "\n") + "当前版本：" + LoginRole::GetVersion() +
                       "\n" + (contact ? scene->op.gmQQ : "");
    if (contact)
        Game().Confirm(
            text, [scene] { scene->OpenURL(Application::Setting("contactLink")); }, "联系作者");
    else
        Game().ShowTip(text);
}

void Envelope::NoticeRead(const NoticeText& notice) {
    auto gifts = notice.Gifts();
    bool offered = false;
    for (int i = 0; i < GiftButtons; i++) {
        Object& button = At("GameObject/Gift (" + numbers::Text(i) + ")");
        bool open = i < static_cast<int>(gifts.size()) && !gifts[i].code.empty() &&
                    !Has(Player::current->reward2, gifts[i].code);
        button.Show(open);
        if (!open)
            continue;
        offered = true;
        button.SetText(gifts[i].line);
        button.SetOnClick([this, &button, gift = gifts[i]] { Ask(button, gift); });
    }
    if (offered)
        OnCanvas("Fight/BigLog/Envelope").Show();
}

void Envelope::Ask(Object& button, const NoticeText::Gift& gift) {
    std::string question = "是否领取\n" + gift.line + "\n礼包内容只会显示其中5个，全部内容需要点击历练查看日志";
    Game().Confirm(question, [path = button.Path(), gift] {
        Game().ShowRollTip("准备领取   " + gift.line);
        LoginRole::instance->Run(Claim(path, gift));
    });
}

void NoticeSwitches::NoticeRead(const NoticeText& notice) {
    if (GameConfig::IOS())
        ApplyIosSwitches(notice.news);
}

// On iPhones, field 3 of the notice says what the store's testers may see (the notice, the pay button and the gift
// codes), which version they test, and what the pay button answers until purchases are open. Other versions show them
// all, but the pay button only from FirstPayingVersion on.
void NoticeSwitches::ApplyIosSwitches(std::string_view field) {
    constexpr double FirstPayingVersion = 1000;
    auto entries = Split(field, "=");
    entries.resize(5);
    bool unrestricted = entries[3] != Application::Version();
    Show("DragPanel/Notice", unrestricted || entries[0] == "1");
    if (!unrestricted && entries[0] != "1")
        Hide("Notice");
    bool pays = VersionNumber(Application::Version()) >= FirstPayingVersion;
    Show("Top/PayShop", pays && (unrestricted || entries[1] == "1"));
    Show("Role/State/BGClick/CDK", unrestricted || entries[2] == "1");
    PayPanel::payTip = entries[4];
}
