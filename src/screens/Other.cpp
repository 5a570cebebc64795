#include "screens/Other.h"
#include "equipment/GemView.h"
#include "model/GameConfig.h"
#include "model/Gates.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/Pages.h"

namespace {
const Registered<Other> registered{"Other"};
}

void Other::Start() {
    WirePages(Bar(), [this](const std::string& page) {
        if (page == "Pet" && Player::current->level < gates::Pets)
            return Game().ShowTip("399级开放宠物");
        SelectNode(page);
    });
}

bool Other::MayOpen() {
    if (Player::current->level >= gates::Home)
        return true;
    Game().ShowTip("50级开放洞府");
    // The village head sends players here to look at their first gems.
    if (Player::current->level >= GemView::FirstLevel)
        Game().OfferInDialog("我的宝石", [] { GemView::instance->ShowOwn(); });
    return GameConfig::EditorVersion();
}

void Other::LockForMaintenance() {
    locked = true;
    Bar().Hide();
    node.Show();
    SelectNode("About");
}

// Goes back to the first page. Otherwise the last one would be shown for a moment when the tab opens again.
void Other::Hidden() {
    if (node.IsAlive())
        Open();
}

void Other::SelectNode(const std::string& tab) {
    At("Event").Hide(); // so that choosing the open tab again fills it anew
    ShowOneOf(node, Bar(), tab);
}
