/*
 * Offers three jobs and their price, and changes the job once the player has confirmed.
 */
#include "partner/Standing.h"
#include "partner/Words.h"
#include "partner/panels/Page.h"

namespace partner {
namespace {

// The window in which a job is chosen, opened by a job voucher.
class SelectSoul : public Page {
public:
    void Start() override {
        OnClick("AttackJob", [this] { Ask(Mage); });
        OnClick("DefenceJob", [this] { Ask(Warrior); });
        OnClick("HPJob", [this] { Ask(Knight); });
    }
    void Fill() override {
        const PlayerCopy& pc = ThePartner().pc;
        SetText("Price",
                (pc.jobs.empty() ? "" : "现在是" + pc.jobs + "，") + HeldOfNeeded(ids::JobVoucher, JobChangeCost(pc)));
    }

private:
    void Ask(const std::string& job) {
        const PlayerCopy& pc = ThePartner().pc;
        // Leaving this job costs more than the vouchers, so the question gets an extra line in
        // red.
        std::string loss = pc.jobs == DragonSpeaker ? "\n" + Red("再做龙语者要另买龙之证明") : "";
        // The answer comes after Ask has returned, which is why job is captured by value.
        ThePartner().world.Confirm(
            "是否转职为 " + job + " \n转职成功后消耗" + Text(JobChangeCost(pc)) + "张转职凭证" + loss, [this, job] {
                // If the change fails, the window stays open for another choice.
                if (SelectJob(ThePartner(), job))
                    node.Hide();
            });
    }
};

const Registered<SelectSoul> registered{"SelectSoul"};

}
}
