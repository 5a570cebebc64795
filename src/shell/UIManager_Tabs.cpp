/*
 * Switches between the tabs of the main screen. A click that the page permits goes through
 * SelectDownFuction to LookAtTab, which asks the panels for consent, then shows one page with its
 * button and opens it. Only after that does SelectDownFuction settle the game speed, since that
 * depends on the tab now in `nows`.
 */
#include "model/Player.h"
#include "server/LoginRole.h"
#include "shell/BackgroundMusic.h"
#include "shell/Pages.h"
#include "shell/Panel.h"
#include "shell/UIManager.h"
#include <algorithm>

namespace {
constexpr int QuickSpeed = 10;

// The tab in which the game begins, and the only one in which SpeedPowder works. It stays fast while the sheet of
// values lies over the tab.
const std::string& FirstTab() {
    return Panel::All<TabPage>().front()->node.name;
}
}

void UIManager::RegisterDownFunction() {
    SelectDownFuction(FirstTab());
    for (TabPage* page : Panel::All<TabPage>())
        OnClick("DownFunction/" + page->node.name, [this, page] {
            if (page->MayOpen())
                SelectDownFuction(page->node.name);
        });
}

void UIManager::SelectDownFuction(const std::string& tab) {
    if (!LookAtTab(tab))
        return;
    Player& role = *Player::current;
    // LookAtTab has already set `nows`, so this compares the new tab: leaving the first one ends
    // quick fighting, and coming back doesn't restore it.
    role.quickFight = role.quickFight && nows == FirstTab();
    ResumeSpeed();
}

// An unknown name falls back to the first tab, and `named` follows because it captures by
// reference. A refusal returns false before anything has changed.
bool UIManager::LookAtTab(std::string nowselect) {
    auto pages = Panel::All<TabPage>();
    auto named = [&](const TabPage* page) { return page->node.name == nowselect; };
    if (std::ranges::none_of(pages, named))
        nowselect = FirstTab();
    if (!std::ranges::all_of(Panel::All(), [&](Panel* panel) { return panel->AllowsTab(nowselect); }))
        return false;
    BackgroundMusic::PlayMusicByName("Normal");
    if (std::exchange(nows, nowselect) != nowselect)
        LoginRole::instance->GetTime(LoginRole::Tick, false);
    Player::current->CalculateBaseAttribute();

    for (TabPage* page : pages) {
        page->Bar().Show(named(page));
        page->node.Show(named(page));
    }
    HighlightTab(At("DownFunction"), nowselect);
    Panel::Tell(&Panel::TabChosen, nowselect);
    (*std::ranges::find_if(pages, named))->Open();
    return true;
}

void UIManager::ResumeSpeed() {
    SetTime(Player::current->quickFight ? QuickSpeed : 1);
}
