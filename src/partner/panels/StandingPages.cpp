/*
 * Fills the pages of rank, membership, blessings and settings, and passes their clicks on to the
 * functions that do the work. The first two set the present level beside the next one, and the
 * blessings page gathers in one text what the partner gains from elsewhere. Two pages offer the
 * same sign-in and share its label. Buying membership and switching the portrait ask for
 * confirmation first.
 */
#include "engine/Controls.h"
#include "model/GameConfig.h"
#include "partner/Growth.h"
#include "partner/Standing.h"
#include "partner/Words.h"
#include "partner/panels/Page.h"

// The pages of official ranks, membership, blessings and settings, with the daily sign-in.
namespace partner {
namespace {

// Three lines that name the same bonus for attack, defence and life.
std::string Bonuses(const std::string& whose, const std::string& bonus) {
    // Each line starts with its own break, so the result can follow straight after a heading. For
    // "伙伴" and "5%" the first line reads 伙伴攻击+5%.
    std::string lines;
    for (const char* value : {"攻击+", "防御+", "生命+"})
        lines += "\n" + whose + value + "<color=gold>" + bonus + "</color>";
    return lines;
}

std::string SignLabel() {
    return SignedToday(ThePartner().pc) ? "已签到" : "可签到";
}

// The page of the official ranks.
class Job : public Page {
public:
    void Start() override {
        OnClick("Upgrade", [] { Promote(ThePartner()); });
    }
    void Fill() override {
        const PlayerCopy& pc = ThePartner().pc;
        // The present rank is always some row, while the next is null at the top.
        const RankRow& rank = NearestRow(ThePartner().tables.joblist, pc.joblv);
        const RankRow* next = RowAt(ThePartner().tables.joblist, pc.joblv + 1);
        // At the top the bar measures against the present rank's own prestige, so there is still a
        // number to divide by. It must not be zero.
        int needed = next ? next->prestige : rank.prestige;
        SetText("Banner/Name", rank.name);
        SetText("Introduce/Text", "伙伴每击杀1个怪物可获得1点威望，威望可兑换官职，当前累计击杀怪物\n" +
                                      Text(Prestige(pc)) + "/" + Text(needed) + KillBreakdown(pc));
        At("Introduce/Bar")
            .Get<Image>()
            ->SetFill(std::min(static_cast<float>(Prestige(pc)) / static_cast<float>(needed), 1.F));
        SetText("Left/Text", "当前官职：" + Described(rank));
        SetText("Right/Text", next ? "下阶官职：" + Described(*next) : AtTheTop);
    }

private:
    static std::string KillBreakdown(const PlayerCopy& pc) {
        // Splits the kills into those made online and offline, for the editor version alone.
        return GameConfig::EditorVersion() ? "在线击杀" + Text(pc.killdog) + "离线击杀" + Text(pc.killoff) : "";
    }

    static std::string Described(const RankRow& rank) {
        return rank.name + Bonuses("角色和伙伴", ToPercent(rank.bonus));
    }
};

// Shows two standings side by side: the role's sponsorship, for which this page has no button, and
// the partner's membership, which is raised here for K币.
class PartnerVip : public Page {
public:
    void Start() override { OnClick("Upgrade", Ask); }
    void Fill() override {
        const PlayerCopy& pc = ThePartner().pc;
        const Sponsorship& sponsorship = SponsorshipOf(ThePartner().role);
        // A price of 0 marks the highest level. The text then leaves out the next level, and the
        // price line stays empty.
        int price = MembershipOf(pc.vip).nextPrice;
        SetText("Banner/Name", "Vip" + Text(pc.vip));
        // dropFactor is a factor, so 1.2 is shown as a gain of 0.2, whereas values is a share
        // already.
        SetText("GM/Text", std::string("当前冠名会员等级为：") + sponsorship.name + "\n伙伴装备掉落+<color=gold>" +
                               Percent(sponsorship.dropFactor - 1) + "</color>" +
                               Bonuses("伙伴", Percent(sponsorship.values)));
        SetText("LS/Text", "当前KB会员等级为" + Described(pc.vip) + "\n\n" +
                               (price ? "下一级会员等级为" + Described(pc.vip + 1) : "会员已经达到最高等级"));
        SetText("Price", price ? "K币 " + Short(pc.lingshi) + "/" + Short(price) : "");
    }

private:
    static std::string Described(int vip) {
        const Membership& membership = MembershipOf(vip);
        return "Vip" + Text(vip) + "\n装备掉落+<color=gold>" + Percent(membership.drop) + "</color>" +
               Bonuses("伙伴", Percent(membership.values)) + "\n离线时间+<color=gold>" + Text(membership.hours) +
               "小时</color>\n离线效率：<color=gold>" + Text(membership.secondsPerKill) + "秒</color>";
    }
    static void Ask() {
        // The level is read before the question and handed to BuyMembership, so the purchase
        // refers to the level whose price was quoted, even if pc.vip has changed by the time of
        // the answer.
        int vip = ThePartner().pc.vip;
        if (!ThePartner().Refuses(MembershipRefusal(ThePartner().pc)))
            ThePartner().world.Confirm("是否花费" + Text(MembershipOf(vip).nextPrice) + "K币升级vip",
                                       [vip] { BuyMembership(ThePartner(), vip); });
    }
};

// The page that sums up all that helps the partner.
class ZhuFuPanel : public Page {
public:
    void Start() override {
        OnClick("Sign", [] { Sign(ThePartner()); });
    }
    void Fill() override {
        constexpr std::size_t DateLength = 10;
        const PlayerCopy& pc = ThePartner().pc;
        // The same number picks the resonance row and is named as its level in the text.
        const StrengthenRow& resonance = NearestRow(ThePartner().tables.ratelist, GetStrongMin(pc));
        std::string text = "累计签到：" + std::to_string(pc.signlist.size()) + "天";
        // daysLeft is a pointer to a member of the log, so a card added to MonthCards appears here
        // without further code. Cards with no days left are skipped.
        for (const MonthCard2& card : MonthCards)
            if (pc.log.*card.daysLeft > 0)
                text += std::string("\n") + card.name + "：" + Text(pc.log.*card.daysLeft) + "天";
        // Keeps the date and drops the time of day. An empty birthtime means that the partner
        // isn't registered yet.
        text += "\n注册时间：" + (pc.log.birthtime.empty() ? "伙伴6级登记" : pc.log.birthtime.substr(0, DateLength));
        // The log counts drop in hundredths of a percent: 250 is shown as 2.5%.
        text += "\n装备掉落：" + Text(static_cast<float>(pc.log.drop) / 100) + "%";
        text += "\n强化共鸣" + Text(GetStrongMin(pc)) + "级：经验+" + Percent(resonance.exp) + "生命+" +
                Percent(resonance.life);
        SetText("Introduce/Text",
                text + "\n" + JobText(pc) + "\n离线有效时间：" + Text(pc.log.maxClosed2 / 60) + "小时");
        SetText("Sign", SignLabel());
    }

private:
    static std::string JobText(const PlayerCopy& pc) {
        int tier = pc.jobQuality;
        if (JobTitle(pc).empty())
            return "职业：无";
        // This job helps all three values at once: tier 1 gives 8% to each and 1 * 3 * 1.61, shown
        // as 4.8%, to the role's attack.
        if (pc.jobs == DragonSpeaker)
            return pc.jobs + "：伙伴攻防血+" + Text(tier * 8) + "%角色攻击+" + numbers::Fixed(tier * 3 * 1.61, 1) + "%";
        // The other jobs help one value: tier 2 gives 20% to it and 6% to the role's attack. These
        // rates are written out for display, so they have to follow the rules that apply the
        // bonuses.
        const char* value = pc.jobs == Mage ? "攻击" : pc.jobs == Warrior ? "防御" : "生命";
        return pc.jobs + "：伙伴" + value + "+" + Text(tier * 10) + "%角色攻击+" + Text(tier * 3) + "%";
    }
};

class Setting2 : public Page {
public:
    void Start() override {
        OnClick("Sign", [] { Sign(ThePartner()); });
        OnClick("BlackFix", BlackFix);
    }
    void Fill() override {
        SetText("Sign", SignLabel());
        // The label names what a click will do and not the present state.
        SetText("BlackFix", ThePartner().pc.log.showmode ? "隐藏形象" : "显示形象");
    }

private:
    // Flips showmode, by which the role page shows or hides the partner's portrait. The flag is
    // read when the player confirms, so the switch starts from its state at that moment.
    static void BlackFix() {
        ThePartner().world.Confirm("有的手机显示不出角色页上伙伴的形象，目前没有办法修复，只能把它隐藏\n是否切换显示？",
                                   [] {
                                       ThePartner().pc.log.showmode = !ThePartner().pc.log.showmode;
                                       ThePartner().RefreshAndSave();
                                   });
    }
};

const Registered<Job> job{"Job"};
const Registered<PartnerVip> vip{"PartnerVip"};
const Registered<ZhuFuPanel> blessings{"ZhuFuPanel"};
const Registered<Setting2> setting{"Setting2"};

}
}
