#include "model/GameConfig.h"
#include "model/GangBonus.h"
#include "model/Player.h"
#include "model/World.h"
#include "shop/NewActive.h"
#include "shop/Vip.h"

// The shop's buttons on other pages.
namespace {

// Leads to the monthly recharge activity.
class NewActiveEntry : public Component {
public:
    void Start() override {
        node.OnClick([this] { Press(); });
    }

private:
    void Press() {
        bool offered = GameConfig::Payments() || GameConfig::EditorVersion();
        if (offered && !GameConfig::IOS())
            return OnCanvas("Activity").Get<NewActive>()->EnterNewAct();
        if (!offered)
            Game().ShowTip("请联系群主");
        node.Hide();
    }
};

// Leads to the K coins.
class KCoinEntry : public Component {
public:
    void Start() override {
        node.OnClick([] { OnCanvas("KBAcrive").Show(); });
    }
};

// Claims the extra reward of the roles in the setting "ExtraRewardRoles". Nobody else sees it.
class ExtraRewardEntry : public Panel {
public:
    void Enter() override {
        auto step = GameConfig::ExtraRewardStep(Player::current->id);
        node.Show(step.has_value());
        if (step)
            node.OnClick([this, ori = *step] { node.Show(GuildIsFarEnough() && MV(*Player::current, ori)); });
    }

private:
    static bool GuildIsFarEnough() {
        constexpr int FirstBossLevel = 1100;
        const GangBonus* gang = Game().Gang();
        bool far = gang && gang->copyLV >= FirstBossLevel;
        if (!far)
            Game().ShowRollTip("帮派BOSS达到1100级后才能领取");
        return far;
    }
};

const Registered<NewActiveEntry> activity{"NewActiveEntry"};
const Registered<KCoinEntry> coins{"KCoinEntry"};
const Registered<ExtraRewardEntry> extra{"ExtraRewardEntry"};
}
