/*
 * Shows the partner's home, with tabs that each bring up one page and a panel of buttons for
 * treasure, job and seclusion. The clicks hand their work to functions elsewhere, while Fill
 * rebuilds the notes beside the buttons from the partner's state, so the handlers don't redraw
 * them.
 */
#include "partner/Growth.h"
#include "partner/Pieces.h"
#include "partner/Seclusion.h"
#include "partner/Standing.h"
#include "partner/Words.h"
#include "partner/panels/Page.h"
#include "partner/panels/Plant.h"
#include "shell/Pages.h"

namespace partner {
namespace {

// The partner's home.
class Other2 : public Page {
public:
    void Start() override {
        WirePages(At("TopFunction"), [this](const std::string& page) { SelectionTopFunction(page); });
        OnClick("DongFuPanel/Shop", [this] { SelectionTopFunction("LSShop"); });
        OnClick("DongFuPanel/Merge", [this] { Show("GemMerge"); });
        OnClick("DongFuPanel/ArtifactLV", [] { RaiseTreasure(ThePartner()); });
        OnClick("DongFuPanel/JobChange", JobChange);
        OnClick("DongFuPanel/Closed", SettleSeclusion);
        OnClick("DongFuPanel/GetOldVersionReward", [] { OldVersion(ThePartner()); });
    }
    // Coming back leads to DongFuPanel again, whichever tab was left open.
    void Shown() override { SelectionTopFunction("DongFuPanel"); }
    void Fill() override {
        // maxClosed2 counts minutes: 720 is shown as 12 hours.
        SetText("DongFuPanel/Closed/Note",
                "离线也在修炼，最多累计" + Text(ThePartner().pc.log.maxClosed2 / 60) + "小时");
        SetText("DongFuPanel/ArtifactLV/Note", TreasureNote());
        SetText("DongFuPanel/JobChange/Note", JobNote());
        Show("DongFuPanel/GetOldVersionReward", !TookCompensation(ThePartner().role));
    }

private:
    void SelectionTopFunction(const std::string& page) {
        ShowOneOf(node, At("TopFunction"), page);
        Fill();
    }

    static std::string TreasureNote() {
        const Equipment2& treasure = *ThePartner().pc.equipList[TreasureSlot];
        // An empty area marks a slot that holds no piece. The entry itself is still there and can
        // be dereferenced.
        if (treasure.area.empty())
            return "伙伴" + Text(LevelForTreasure) + "级获得法宝";
        // No cost means that the treasure can't be raised any further.
        auto cost = TreasureCost(ThePartner());
        return Lv(treasure.level) + treasure.nick + "，" + (cost ? HeldOfNeeded(ids::Crystal, *cost) : AtTheTop);
    }

    static std::string JobNote() {
        const PlayerCopy& pc = ThePartner().pc;
        if (pc.jobs.empty())
            return "先用转职凭证选择职业，150级起可进阶";
        if (pc.jobQuality >= LastJobTier)
            return JobTitle(pc) + "，" + AtTheTop;
        return JobTitle(pc) + "，" + Text(LevelToAdvance(pc)) + "级进阶，" +
               HeldOfNeeded(ids::JobVoucher, AdvanceCost(pc));
    }

    // The refusal is tested before the question, so the player isn't asked about an advance that
    // can't be had. The question quotes the usual cost and leaves the threefold one to its second
    // line, whereas JobNote shows AdvanceCost.
    static void JobChange() {
        const PlayerCopy& pc = ThePartner().pc;
        if (!ThePartner().Refuses(AdvanceRefusal(pc)))
            ThePartner().world.Confirm(pc.jobs + " 职业进阶，需要消耗转职凭证*" + Text(UsualAdvanceCost(pc)) +
                                           "\n龙语者消耗三倍",
                                       [] { AdvanceJob(ThePartner()); });
    }

    static void SettleSeclusion() {
        // PlantIE tests the same level but says nothing when it is too low, so the tip has to come
        // from here.
        if (ThePartner().pc.level < LevelForSeclusion)
            return ThePartner().world.ShowTip("伙伴" + Text(LevelForSeclusion) + "级开始修炼");
        The<Plant>().PlantIE();
    }
};

const Registered<Other2> registered{"Other2"};

}
}
