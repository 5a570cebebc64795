#include "screens/RolePanel.h"
#include "engine/Random.h"
#include "guild/Gang.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/Gates.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/Pages.h"

namespace {
const Registered<RolePanel> registered{"RolePanel"};

// Whether guilds are open to the role. If not, tells the player from when on. Now and then it also uploads the role.
bool MayJoinGuilds(const Player& role) {
    // Other members see the role as the server has it.
    if (Random::Whole(0, 2) == 1)
        Game().SaveGame(true);
    DateTime now = ServerTime(), opening = GuildsOpenAt(role, now);
    if (now < opening)
        Game().ShowTip("此功能将于 " + opening.Format(LogSetting::timeformat) + " 开放并且等级需要达到130级");
    else if (role.level < gates::Guild)
        Game().ShowTip("130级才能加入帮派");
    else
        return true;
    return false;
}

// Whether activities are open to the role. If not, tells the player.
bool MayTakePart(const Player& role) {
    if (role.level >= gates::Activities)
        return true;
    Game().ShowTip("50级开放活动");
    return GameConfig::EditorVersion();
}

bool MaySee(const Player& role, const std::string& page) {
    return page == "Gang" ? MayJoinGuilds(role) : page != "Activity" || MayTakePart(role);
}
}

void RolePanel::Enter() {
    WirePages(Bar(), [this](const std::string& page) {
        if (!MaySee(*Player::current, page))
            return;
        if (At("State/BGClick").IsShown()) // after a quick look, going on counts as choosing this tab
            Game().SelectDownFuction(node.name);
        SelectNode(page);
    });
}

// Goes back to the first page. Otherwise the last one would be shown for a moment when the tab opens again.
void RolePanel::Hidden() {
    if (node.IsAlive())
        Open();
}

void RolePanel::SelectNode(const std::string& page) {
    Hide("State/BGClick");
    Hide("Question");
    ShowOneOf(node, Bar(), page);
}
