/*
 * Shows the role's realm with what the next one requires, and carries out the breakthrough. The
 * rules come from `realms`: HasNext decides whether there are needs to list, and IsAtTheDoor
 * whether the button appears. The stage is mended before each showing, because the card's names
 * are read from it. CloseTransfer serves the accessory cards, which call it after a purchase.
 */
#include "progression/Breakthrough.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "progression/Realms.h"

namespace {
constexpr float ThirdDoorLevel = 119;

const Registered<Breakthrough> registered{"Breakthrough"};

void LeaveEventTab() {
    OnCanvas("UpFunction/FunctionBar_Other/Make").Get<Button>()->Press();
}

std::string Footnote(const Player& role) {
    if (!realms::HasNext(role))
        return Player::NobodyWentFurther;
    // A fitting pill is mentioned ahead of the general hint, since it waives every need but the
    // level.
    if (auto pill = realms::PillOf(role))
        return "背包里有" + GetQualityColor(*pill) + "，到" + numbers::Text(role.LevelCap()) +
               "级服下即可突破，其余条件全免";
    return "魂魄是击杀怪物的总数，魔核是击杀BOSS的总数，突破不消耗它们\n材料的来路见 @》攻略》突破材料";
}
}

void Breakthrough::Start() {
    OnClick("Transfer", [this] { Transfer(); });
}

void Breakthrough::Shown() {
    realms::MendStage(*Player::current);
    Fill();
}

void Breakthrough::Fill() {
    const Player& role = *Player::current;
    int stage = static_cast<int>(role.rb);
    bool rises = realms::HasNext(role);
    std::string cap = numbers::Text(role.LevelCap()) + "级";
    // The name of the following realm is looked up only when there is one.
    SetText("Realm/Name", std::string(realms::NameOf(stage)) +
                              (rises ? "  ›  <color=gold>" + std::string(realms::NameOf(stage + 1)) + "</color>" : ""));
    SetText("Realm/State", realms::IsAtTheDoor(role) ? "修炼已至瓶颈，突破之后才能继续升级"
                           : rises                   ? "修炼到" + cap + "时可以突破"
                                                     : "此境界最高" + cap);
    ListNeeds(role);
    SetText("Realm/Footnote", Footnote(role));
    Show("Transfer", realms::IsAtTheDoor(role));
}

void Breakthrough::ListNeeds(const Player& role) {
    std::vector<realms::Need> needs;
    if (realms::HasNext(role)) {
        needs = realms::Needs(role);
        // The level goes in front of the needs from `realms` so that it fills the first row like
        // any other need.
        needs.insert(needs.begin(), {"角色等级", role.level, static_cast<double>(role.LevelCap())});
    }
    auto need = needs.begin();
    // The scene's rows are fixed in number: those left over are hidden, all of them when no realm
    // follows, and a need beyond the last row wouldn't appear.
    for (Object* row : At("Realm/Needs").Children()) {
        row->Show(need != needs.end());
        if (need == needs.end())
            continue;
        SetChosen(row->At("Point"), need->IsMet());
        row->At("Name").SetText(ColouredName(need->name));
        row->At("Count").SetText(OwnedOfNeeded(need->owned, need->needed));
        ++need;
    }
}

void Breakthrough::Transfer() {
    Player& role = *Player::current;
    // The door is tested again on the press, whatever the button showed. The tab is left only on
    // success, but the game is saved either way.
    if (realms::IsAtTheDoor(role) && realms::Transfer(role))
        LeaveEventTab();
    Game().SaveGame(false);
}

void Breakthrough::CloseTransfer() {
    // Acts at exactly level 119 and only while the button is on view; otherwise the player stays
    // on the tab.
    if (Player::current->level != ThirdDoorLevel || !OnCanvas("Other/Event/Transfer").IsVisible())
        return;
    LeaveEventTab();
    Game().ShowRollTip("元婴将成，每次进阶之后都要调息片刻\n再点奇遇即可继续");
}
