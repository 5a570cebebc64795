/*
 * Switches the fight tab between its pages and passes the buttons of the fight on to StartBattle2
 * and UIManager2. SelectFunction is the one way to change page: it updates the battle and the
 * climb first, then shows the page, then refreshes the buttons that depend on both.
 */
#include "partner/panels/FightPage.h"
#include "partner/Words.h"
#include "partner/panels/LingShouTa.h"
#include "partner/panels/StartBattle2.h"
#include "partner/panels/UIManager2.h"
#include "shell/Pages.h"

namespace partner {
namespace {

constexpr auto HangUpScreen = "进入挂机，屏幕首先会变成白色，除了2个按钮外没有任何文字，第一个按钮可输入颜色代码，"
                              "如FF0000是红色，FFFFFF白色，000000黑色，808080灰色，第二个按钮退出挂机";

const Registered<FightPage> registered{"FightPage"};

std::string Values(const std::string& name, const std::string& whose, float attack, float defence, float life) {
    return name + "\n" + whose + "攻击：" + ConvertNum2(attack) + "\n" + whose + "防御：" + ConvertNum2(defence) +
           "\n" + whose + "生命：" + ConvertNum2(life);
}

}

void FightPage::Start() {
    WirePages(At("TopFunction"), [this](const std::string& page) { SelectFunction(page); });
    OnClick("Fighting/MonsterAtt", [this] { ViewMonsterATT(); });
    OnClick("Fighting/Bag", [] { The<UIManager2>().OpenBagInFight(); });
    OnClick("Fighting/ReturnZV", [] { The<UIManager2>().Leave(); });
    OnClick("Fighting/Next", [] { The<StartBattle2>().NextFight(); });
    OnClick("Fighting/ScreenExtinction",
            [] { ThePartner().world.Confirm(HangUpScreen, [] { OnCanvas("HangUpModel").Show(); }); });
    OnClick("Fighting/Exit", [this] {
        // The battle is left before the page changes, since Fill at the end of SelectFunction asks
        // whether a fight is still on.
        The<StartBattle2>().Exit();
        SelectFunction("NormalPanel");
    });
}

void FightPage::SelectFunction(const std::string& page) {
    // Going back to this page offers the next fight again, whatever had withdrawn the offer.
    if (page == "NormalPanel")
        The<StartBattle2>().nextOffered = true;
    // A climb goes on only while the player stays on these two pages; opening another one stops
    // it.
    if (page != "Fighting" && page != "MiJingPanel")
        The<LingShouTa>().StopClimbing();
    ShowOneOf(node, At("TopFunction"), page);
    Fill();
}

void FightPage::Fill() {
    const StartBattle2& battle = The<StartBattle2>();
    // Reads which page is shown, so it has to run after ShowOneOf. The tab stays while its page is
    // open, even when the fight has ended.
    Show("TopFunction/Fighting", battle.IsFighting() || At("Fighting").IsShown());
    Show("Fighting/Next", battle.nextOffered && !battle.IsInterrupted());
}

// Writes both sides in the same layout for comparison. The values are those at the press; Fill
// doesn't renew them.
void FightPage::ViewMonsterATT() {
    const Monster2& monster = The<StartBattle2>().monster;
    const PlayerCopy& pc = ThePartner().pc;
    SetText("Fighting/ViewMonsterAtt/Text",
            Values(Lv(monster.level) + " " + monster.nick, "怪物", monster.attack, monster.defence, monster.maxHp) +
                "\n\n" + Values(Lv(pc.level) + " " + pc.nick, "角色", pc.attack, pc.defence, pc.maxHp));
    Show("Fighting/ViewMonsterAtt");
}

}
