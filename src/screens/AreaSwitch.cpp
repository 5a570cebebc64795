#include "screens/AreaSwitch.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "model/Batch.h"
#include "model/GameConfig.h"
#include "model/World.h"
#include "persistence/PlayerInfo.h"
#include "server/LoginRole.h"
#include "shell/TextEntry.h"
#include "shell/UIManager.h"
#include "shop/GiftCodeEntry.h"

namespace {
constexpr auto AccountPhrase = "eyxt";

// The window with the list of areas. Its object has no name, so that the path of the list is TopPanel/Dropdown.
class AreaList : public Component {
public:
    void Start() override {
        OnClick("Stay", [this] { node.Hide(); });
    }
    void Shown() override {
        std::vector<std::string> areas{"请选择"};
        for (int area = 1; area <= LoginRole::instance->MaxArea; area++)
            areas.push_back(numbers::Text(area) + "区");
        Dropdown& list = *At("Dropdown").Get<Dropdown>();
        list.SetOptions(std::move(areas));
        list.SetQuietly(0);
        list.onChange.Set([&list](int area) {
            list.SetQuietly(0); // or the same area couldn't be tried again
            AreaSwitch::SelectArea(area);
        });
        Run(CloseSele());
    }

private:
    Task CloseSele() {
        co_await Seconds(30);
        node.Hide();
    }
};

const Registered<AreaSwitch> registered{"AreaSwitch"};
const Registered<AreaList> window{"AreaList"};

void ForgetPreferences(int area) {
    Preferences::DeleteAll();
    Preferences::SetInt("SERVER", area);
    Preferences::SetInt("MYAREA", area);
    Preferences::SetText("ACCOUNTING", "");
    Preferences::SetText("PASSWORDING", "");
}
}

void AreaSwitch::Created() {
    Object& version = OnCanvas("Top/Button");
    version.SetInteractable(!GameConfig::TestVersion());
    version.OnClick([this] { CClose(); });
    OnCanvas("LimitLV/Switch").OnClick(OfferNewestArea);
}

void AreaSwitch::OfferNewestArea() {
    int newest = LoginRole::instance->MaxArea;
    Game().Confirm(
        "换到" + numbers::Text(newest) + "区，没有角色就从头开始\n这里的角色会留在服务器上",
        [newest] { SelectArea(newest); }, "换区");
}

void AreaSwitch::CClose() {
    if (!GiftCodeEntry::IsAreaPhrase(TextEntry::Typed()) && !GameConfig::EditorVersion()) {
        // Opens the window that the hint refers to, behind it.
        GiftCodeEntry::CDK();
        Game().ShowTip("为防止错误操作\n需要在CDK兑换界面填写“altq”这四个字，然后再点击这里更行更换");
        return;
    }
    At("Dropdown").GetAbove<AreaList>()->node.Show();
}

void AreaSwitch::SelectArea(int area) {
    if (area >= 1)
        LoginRole::instance->Run(SwitchArea(area));
}

// Takes the player to another area. The old area's save is removed from this device only when the server has it.
Task AreaSwitch::SwitchArea(int area) {
    InputBlocked blocked;
    auto texts = UIManager::instance->GetSaveInfo();
    auto upload = co_await LoginRole::instance->Upload(texts.player, texts.equipment, texts.bag);
    if (!upload.taken)
        co_return Game().ShowTip("存档没有上传成功，暂时不能换区\n" +
                                 (upload.hindrance.empty() ? "请重新进入游戏后再试" : upload.hindrance));
    // If the save stayed, it would be taken along and replace the role in the other area.
    if (!PlayerInfo::SaveGame("", "", ""))
        co_return Game().ShowTip("存档写入失败，暂时不能换区\n请检查设备的剩余空间");
    World::save = false;
    ForgetPreferences(area);
    Game().ShowTip("已经切换到" + numbers::Text(area) + "区，请重进游戏");
    co_await RealSeconds(2);
    Application::Quit();
}

void AreaSwitch::CClose2() {
    TextEntry::Open({"eyxt", "请输入“eyxt”", "确认更换", ChangeAccount});
}

void AreaSwitch::ChangeAccount(const std::string& typed) {
    if (typed.empty())
        return Game().ShowTip("再考虑一下吧");
    if (typed != AccountPhrase && !GameConfig::EditorVersion())
        return Game().ShowTip("为防止错误操作\n需要填写“eyxt”这四个字");
    ForgetPreferences(LoginRole::instance->pdd.areaId); // the save stays, and so must its area
    TextEntry::Close();
    Game().ShowTip("取消自动登陆成功");
}
