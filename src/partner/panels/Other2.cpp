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
        OnClick("DongFuPanel/ArtifactLV", [] { RaiseTreasure(Mine()); });
        OnClick("DongFuPanel/JobChange", JobChange);
        OnClick("DongFuPanel/Closed", SettleSeclusion);
        OnClick("DongFuPanel/GetOldVersionReward", [] { OldVersion(Mine()); });
    }
    void Shown() override { SelectionTopFunction("DongFuPanel"); }
    void Fill() override {
        SetText("DongFuPanel/Closed/Note", "离线也在修炼，最多累计" + Text(Mine().pc.log.maxClosed2 / 60) + "小时");
        SetText("DongFuPanel/ArtifactLV/Note", TreasureNote());
        SetText("DongFuPanel/JobChange/Note", JobNote());
        Show("DongFuPanel/GetOldVersionReward", !Compensated(Mine().role));
    }

private:
    void SelectionTopFunction(const std::string& page) {
        ShowOneOf(node, At("TopFunction"), page);
        Fill();
    }

    static std::string TreasureNote() {
        const Equipment2& treasure = *Mine().pc.equipList[TreasureSlot];
        if (treasure.area.empty())
            return "伙伴" + Text(TreasureLevel) + "级获得法宝";
        auto cost = TreasureCost(Mine());
        return Lv(treasure.level) + treasure.nick + "，" + (cost ? Needs(ids::Crystal, *cost) : AtTheTop);
    }

    static std::string JobNote() {
        const PlayerCopy& pc = Mine().pc;
        if (pc.jobs.empty())
            return "先用转职凭证选择职业，150级起可进阶";
        if (pc.jobQuality >= LastTier)
            return JobTitle(pc) + "，" + AtTheTop;
        return JobTitle(pc) + "，" + Text(AdvanceLevel(pc)) + "级进阶，" + Needs(ids::JobVoucher, AdvanceCost(pc));
    }

    static void JobChange() {
        const PlayerCopy& pc = Mine().pc;
        if (!Mine().Refuses(AdvanceRefusal(pc)))
            Mine().world.Confirm(pc.jobs + " 职业进阶，需要消耗转职凭证*" + Text(UsualAdvanceCost(pc)) +
                                     "\n龙语者消耗三倍",
                                 [] { AdvanceJob(Mine()); });
    }

    static void SettleSeclusion() {
        if (Mine().pc.level < SeclusionLevel)
            return Mine().world.ShowTip("伙伴" + Text(SeclusionLevel) + "级开始修炼");
        The<Plant>().PlantIE();
    }
};

const Registered<Other2> registered{"Other2"};

}
}
