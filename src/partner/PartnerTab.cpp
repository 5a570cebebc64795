/*
 * Puts the partner's tab behind its button: a tap sets time back to 1, turns away players below
 * level 70 except in the editor version, then tells the panels which tab was chosen and shows this
 * one. While it is shown, it refuses speed.
 */
#include "model/GameConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/Pages.h"
#include "shell/Panel.h"

namespace {
constexpr float FirstLevel = 70;

// The partner's tab lies over the one that is open, whose fights go on.
class PartnerTab : public Panel {
public:
    void Enter() override {
        OnCanvas("DownFunction/Partner").OnClick([this] { Open(); });
    }
    bool AllowsSpeed() override {
        if (node.Shown())
            Game().ShowTip("伙伴战斗时无法使用神行");
        return !node.Shown();
    }

private:
    void Open() {
        Game().SetTime(1);
        if (Player::current->level < FirstLevel) {
            Game().ShowTip("70级开放伙伴");
            if (!GameConfig::EditorVersion())
                return;
        }
        Panel::Tell(&Panel::TabChosen, node.name);
        node.Show();
        ChooseTab(OnCanvas("DownFunction"), node.name);
    }
};

const Registered<PartnerTab> registered{"PartnerTab"};
}
