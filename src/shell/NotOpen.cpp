#include "shell/NotOpen.h"
#include "shell/UIManager.h"

namespace {
const Registered<NotOpen> registered{"NotOpen"};
}

void NotOpen::Start() {
    OnClick("Return", [this] {
        bool onRolePage = node.Parent()->name == "Role";
        UIManager::instance->SelectDownFuction(onRolePage ? "Role" : "Fight");
    });
}
