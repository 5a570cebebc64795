/*
 * Lets a role pick a sect and applies the choice. ChangeArt stores how the change is paid for and
 * opens the window, a press on a tab goes to ShowSect, which keeps the index in `chosen`, and the
 * Sure button goes to Join, which acts on that index. An empty `pay` marks a free choice: the
 * closing button's label and the handling of inlaid gems both depend on it.
 */
#include "screens/SelectArt.h"
#include "engine/Numbers.h"
#include "equipment/Elements.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/Sects.h"
#include "model/World.h"
#include "screens/Joining.h"
#include "shell/Pages.h"
#include <algorithm>

namespace {
struct Sect {
    const char* button;
    const char* introduce;
};
// The index of a row is cast to Art, so the rows must stand in the order of that enum's values.
// `button` must match the name of a child of "SelectArt".
constexpr Sect Sects[] = {{"Gold", "主属性-金\n命中、暴击成长较高\n「少林」"},
                          {"Wood", "主属性-木\n攻击、防御、生命成长较高\n「星宿」"},
                          {"Water", "主属性-水\n攻击、暴击成长较高\n「天山」"},
                          {"Fire", "主属性-火\n防御、生命成长较高\n「明教」"},
                          {"Soil", "主属性-土\n命中、闪避、暴击成长较高\n「慕容」"},
                          {"All", "主属性-金木水火土\n各项成长都一般\n「丐帮」"}};

const Registered<SelectArt> registered{"SelectArt"};

// The label of the button that closes the window: when the role can choose again.
std::string LaterLabel(const Player& role, bool free) {
    if (!free)
        return "以后再选";
    // Finds the first level strictly above the role's, so a role that stands exactly at a listed
    // level is told the next one. This needs SectLevels in ascending order.
    auto next = std::ranges::upper_bound(SectLevels, role.level);
    return next != SectLevels.end() ? numbers::Text(*next) + "级再选" : "以后凭邀请函加入";
}
}

void SelectArt::Start() {
    for (int i = 0; i < static_cast<int>(std::size(Sects)); i++)
        OnClick(std::string("SelectArt/") + Sects[i].button, [this, i] { ShowSect(i); });
    OnClick("SureJoin/Sure", [this] { Join(); });
    OnClick("SureJoin/Return", [this] { node.Hide(); });
}

void SelectArt::ChangeArt(std::function<bool()> takePrice) {
    pay = std::move(takePrice);
    SetText("SureJoin/Return", LaterLabel(*Player::current, !pay));
    // The role may reach another level that asks for a sect while the player is still choosing.
    int sect = node.IsShown() ? chosen : 0;
    node.Show();
    ShowSect(sect);
}

void SelectArt::ShowSect(int index) {
    chosen = index;
    HighlightTab(At("SelectArt"), Sects[index].button);
    const ArtGrowth& growth = LoadConfig::instance->Growth(static_cast<Art>(index));
    // The seven values that a point gives, each with the amount that fills its bar.
    const std::pair<float, float> bars[] = {{growth.attack, 30},           {growth.defence, 17}, {growth.hp, 80},
                                            {growth.hitrate, 17},          {growth.dodge, 6},    {growth.crit, 0.1F},
                                            {growth.critRisistance, 0.08F}};
    // The bars count from 1 in the order of `bars`, so attack fills "MapProgress (1)". An attack
    // growth of 15 fills half of it: 15 / 30 = 0.5.
    int number = 1;
    for (auto [value, full] : bars)
        At("Growth/MapProgress (" + numbers::Text(number++) + ")/Image").SetFill(value / full);
    SetText("SureJoin/Tip&Introduce", Sects[index].introduce + std::string("\n\n<color=red>你确定要加入么</color>"));
}

void SelectArt::Join() {
    Player& role = *Player::current;
    // The role's own sect is refused, except in a paid change while it has foreign gems: the
    // conversion below is then still worth paying for.
    if (role.art == static_cast<Art>(chosen) && !(pay && HasForeignGems(role)))
        return Game().ShowTip("你已经是" + role.artstr + "弟子了");
    // Paying comes after the refusal, so a refused choice costs nothing, and before JoinSect, so a
    // failed payment changes no sect and leaves the window open.
    if (pay && !pay())
        return;
    node.Hide();
    JoinSect(role, static_cast<Art>(chosen));
    if (pay) {
        ConvertInlaidGems(role);
        Game().UpdateTopUI(true, true);
    }
    Game().SaveGame(false);
}
