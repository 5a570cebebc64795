#include "partner/Standing.h"
#include "partner/Words.h"
#include "partner/panels/Page.h"

namespace partner {
namespace {

// The choice of a job, which a voucher opens.
class SelectSoul : public Page {
public:
    void Start() override {
        OnClick("AttackJob", [this] { Ask(Mage); });
        OnClick("DefenceJob", [this] { Ask(Warrior); });
        OnClick("HPJob", [this] { Ask(Knight); });
    }
    void Fill() override {
        const PlayerCopy& pc = Mine().pc;
        SetText("Price",
                (pc.jobs.empty() ? "" : "现在是" + pc.jobs + "，") + Needs(ids::JobVoucher, JobChangeCost(pc)));
    }

private:
    void Ask(const std::string& job) {
        const PlayerCopy& pc = Mine().pc;
        std::string loss = pc.jobs == DragonSpeaker ? "\n" + Red("再做龙语者要另买龙之证明") : "";
        Mine().world.Confirm("是否转职为 " + job + " \n转职成功后消耗" + Text(JobChangeCost(pc)) + "张转职凭证" + loss,
                             [this, job] {
                                 if (SelectJob(Mine(), job))
                                     node.Hide();
                             });
    }
};

const Registered<SelectSoul> registered{"SelectSoul"};

}
}
