#include "screens/Other.h"
#include "model/GameConfig.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/Pages.h"
#include "shell/ZederAvar.h"

namespace {
constexpr float FirstLevel = 50;
const Registered<Other> registered{"Other"};
}

void Other::Start() {
    WirePages(Bar(), [this](const std::string& page) { SelectNode(page); });
    OnClick("About/AddGroup", [] { ZederAvar::instance->AddGroup(); });
    OnClick("About/UpdateFile", [] { ZederAvar::instance->UpDateFile(); });
}

bool Other::MayOpen() {
    if (Player::current->level >= FirstLevel)
        return true;
    Game().ShowTip("50级开放洞府");
    return GameConfig::EditorVersion();
}

void Other::LockForMaintenance() {
    node.Show();
    SelectNode("About");
}

void Other::SelectNode(const std::string& wanted) {
    ShowOneOf(node, Bar(), wanted);
    if (wanted == "About")
        SetText("About/Text", "上线十分钟，挂机一整天\n当前版本：" + LoginRole::GetVersion());
}
