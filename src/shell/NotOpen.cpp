#include "shell/NotOpen.h"
#include "engine/Controls.h"
#include "model/World.h"
#include "shell/Panel.h"

namespace {
const Registered<NotOpen> registered{"NotOpen"};
const Registered<TabPage> plainTab{"TabPage"};
}

// Back to the first page of the tab it belongs to, or to the fight when it is a tab of its own.
void NotOpen::Start() {
    OnClick("Return", [this] {
        Object* bar = OnCanvas("UpFunction").Find("FunctionBar_" + node.Parent()->name);
        if (bar && bar->ChildCount() > 0)
            bar->Child(0).Get<Button>()->Press();
        else
            Game().SelectDownFuction("Fight");
    });
}
