#include "shell/NotOpen.h"
#include "engine/Controls.h"
#include "shell/UIManager.h"

namespace {
const Registered<NotOpen> registered{"NotOpen"};
}

// Back to the first page of the tab it belongs to, or to the fight when it is a tab of its own.
void NotOpen::Start() {
    OnClick("Return", [this] {
        UIManager& game = *UIManager::instance;
        Object* bar = game.tran->Find("UpFunction/FunctionBar_" + node.Parent()->name);
        if (bar && bar->ChildCount() > 0)
            bar->Child(0).Get<Button>()->Press();
        else
            game.SelectDownFuction("Fight");
    });
}
