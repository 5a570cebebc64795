#include "screens/Other.h"
#include "shell/TabBar.h"
#include "shell/ZederAvar.h"

namespace {
constexpr const char* Tabs[] = {"Make", "About", "Set", "Event", "Fix", "Pet", "Farm"};
constexpr auto Bar = "UpFunction/FunctionBar_Other";
const Registered<Other> registered{"Other"};
}

void Other::Start() {
    for (const char* tab : Tabs)
        node.Parent()->At(Bar).At(tab).OnClick([this, tab] { SelectNode(tab); });
    OnClick("About/AddGroup", [] { ZederAvar::instance->AddGroup(); });
    OnClick("About/UpdateFile", [] { ZederAvar::instance->UpDateFile(); });
}

void Other::SelectNode(const std::string& wanted) {
    for (const char* tab : Tabs)
        Show(tab, tab == wanted);
    ChooseTab(node.Parent()->At(Bar), wanted);
    if (wanted == "About")
        SetText("About/Text", "上线十分钟，挂机一整天\n当前版本：" + ZederAvar::GetVersion());
}
