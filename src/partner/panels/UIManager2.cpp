/*
 * Opens and closes the partner's screen over the role's tabs and switches between the partner's
 * own tabs. Open announces the change to the other panels, shows the node and selects "Fight";
 * choosing another tab or calling Leave closes it again. Each selection recalculates the partner
 * and then asks its world for a refresh, which calls Fill on the visible pages.
 */
#include "partner/panels/UIManager2.h"
#include "battle/Greetings.h"
#include "engine/Application.h"
#include "model/GameConfig.h"
#include "model/Gates.h"
#include "model/Portraits.h"
#include "model/World.h"
#include "partner/Growth.h"
#include "partner/Standing.h"
#include "partner/Words.h"
#include "partner/panels/Plant.h"
#include "partner/panels/SpeedItem.h"
#include "server/LoginRole.h"
#include "shell/Pages.h"
#include "shell/UIManager.h"

namespace partner {
namespace {

const Registered<UIManager2> registered{"UIManager2"};

std::string GoldColoured(float number) {
    return "<color=gold>" + ConvertNum2(number) + "</color>";
}

}

void UIManager2::Enter() {
    OnCanvas("DownFunction/Partner").OnClick([this] { Open(); });
}

void UIManager2::Start() {
    WirePages(At("DownFunction"), [this](const std::string& page) { SelectionDownFunction(page); });
    OnClick("HeadBG/ID", [this] { CopyId(); });
    OnClick("TopUI/Unsigned", [] { Sign(ThePartner()); });
    SetText("TopUI/Version", LoginRole::GetVersion());
}

void UIManager2::Open() {
    // This comes before the level check, so the speed is reset even when the screen then stays
    // closed.
    if (!ThePartner().speedIn)
        Game().SetTime(1);
    if (Player::current->level < gates::Partner) {
        Game().ShowTip("70级开放伙伴");
        if (!GameConfig::EditorVersion())
            return;
    }
    Panel::Tell(&Panel::TabChosen, node.name);
    HighlightTab(OnCanvas("DownFunction"), node.name);
    ThePartner().FollowRoleName();
    // Must precede the selection, because RefreshScreen fills only pages that are visible.
    node.Show();
    SelectionDownFunction("Fight");
}

void UIManager2::TabChosen(const std::string& tab) {
    // Open announces this node's own name too, and that must not close the screen.
    if (tab != node.name && node.IsShown())
        Close();
}

void UIManager2::Leave() {
    const std::string& tab = UIManager::instance->nows;
    if (!The<SpeedItem>().AllowsTab(tab))
        return;
    // Open moved the highlight to the partner's tab, so after closing it goes back to the role's.
    Close();
    HighlightTab(OnCanvas("DownFunction"), tab);
    UIManager::instance->ResumeSpeed();
}

void UIManager2::Close() {
    node.Hide();
    Game().UpdateTopUI(true, true); // the role has grown with its partner
}

void UIManager2::SelectionDownFunction(const std::string& nowselect) {
    oldSelect = nowselect;
    // Runs before the refresh, so that the pages are filled from the updated partner.
    UpdateATT(ThePartner());
    ShowOneOf(node, At("DownFunction"), nowselect);
    ThePartner().world.RefreshScreen();
    if (nowselect == "Fight")
        ThePartner().world.AddChat(Red(Welcome()));
    // The exchange is reached only for "Role", so other tabs don't use up the first time.
    if (nowselect == "Role" && !std::exchange(getxiulian, true))
        The<Plant>().PlantIE();
}

// `oldSelect` stays as it is, since this isn't a selection.
void UIManager2::OpenBagInFight() {
    Hide("Fight");
    Show("Bag");
}

void UIManager2::Fill() {
    const PlayerCopy& pc = ThePartner().pc;
    At("TopUI/Portrait").SetSprite(PortraitPath(Player::current->iconpath));
    SetText("TopUI/Nick", Lv(pc.level) + " " + pc.nick + "(" + ToPercent(pc.exp / pc.maxExp) + ")" + GetVIP(pc));
    SetText("TopUI/CE", "战力：" + GoldColoured(pc.CE3));
    SetText("TopUI/Title", GetJobStr(pc));
    SetText("TopUI/Lingshi/TextCenter", ConvertNum2(pc.lingshi));
    SetText("TopUI/Gold/TextCenter", ConvertNum2(pc.gold));
    Show("TopUI/Unsigned", !SignedToday(pc));
    Show("DownFunction/Other", pc.level >= LevelForHome);
}

void UIManager2::CopyId() {
    if (!GameConfig::IOS())
        Application::SetClipboard(Text(LoginRole::instance->pdd.roleId));
    ThePartner().world.ShowTip("你的ID已经复制到剪切板，请不要随意告诉他人，有盗号风险");
}

}
