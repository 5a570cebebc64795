/*
 * Handles what the partner gains outside fights: membership, sponsor bonuses, rank, job, the daily
 * sign-in and a compensation paid once. The actions follow one pattern: they test what stands in
 * the way, tell the player and leave, and only then take any price, change the record and call
 * RefreshAndSave. Sign also resets the daily state that the stages use for sweeps and reduced pay.
 */
#include "partner/Standing.h"
#include "engine/DateTime.h"
#include "engine/Lists.h"
#include "engine/Strings.h"
#include "model/Calendar.h"
#include "partner/Growth.h"
#include "partner/Words.h"

namespace partner {
namespace {

// The index is the membership level. The last row must keep the price 0, by which
// MembershipRefusal knows the top.
constexpr Membership Memberships[] = {
    {0, 0, 0, 7, 1'000'000},
    {0.05F, 0.01F, 1, 6.9F, 5'000'000},
    {0.11F, 0.02F, 2, 6.8F, 10'000'000},
    {0.18F, 0.03F, 3, 6.6F, 20'000'000},
    {0.26F, 0.04F, 5, 6.4F, 30'000'000},
    {0.35F, 0.06F, 8, 6.1F, 60'000'000},
    {0.45F, 0.08F, 11, 5.8F, 80'000'000},
    {0.56F, 0.10F, 15, 5.4F, 100'000'000},
    {0.68F, 0.12F, 21, 5, 0},
};

// The index is the sponsor level. No bonus is 1 for the drop factor but 0 for `values`.
constexpr Sponsorship Sponsorships[] = {{"无", 1, 0},
                                        {"白金会员", 1.05F, 0.01F},
                                        {"铂金会员", 1.11F, 0.02F},
                                        {"王者会员", 1.18F, 0.03F},
                                        {"荣耀会员", 1.27F, 0.04F},
                                        {"冠名大佬", 1.39F, 0.06F}};

struct JobLine {
    std::string_view job, prefix, titles;
};
// Each job has 20 titles, one for each tier up to LastJobTier, so a higher last tier needs more
// titles here. The space that ends a first line separates it from the second.
constexpr JobLine JobLines[] = {
    {Warrior, "战：",
     "战士 狂战士 魔剑士 剑圣 剑皇 噬魂者 刀锋武者 毁灭者 灵魂武者 战神 "
     "破晓勇者 深渊战士 荣耀守卫 神圣裁决 火龙战士 狂暴战士 钢铁壁垒 无畏勇士 狮心骑士 驭光骑士"},
    {Mage, "法：",
     "法师 元素师 魔导师 火舞 冰灵 灵魂巫师 冰雪法师 大魔导师 暗影法师 混沌法师 "
     "时空领主 虚空巫师 元素游侠 夜之君主 深渊祭司 塑能法师 奥术统帅 寒冰领主 夜之女皇 驭光骑士"},
    {Knight, "骑：",
     "骑士 魔枪骑士 皇家骑士 圣骑士 萌骑士 龙骑士 冰魂骑士 雷神 火灵骑士 荣耀骑士 "
     "狮心骑士 夜影骑士 银翼骑士 晨星骑士 战争骑士 火龙骑士 影月骑士 烈焰骑士 圣殿骑士 驭光骑士"},
    {DragonSpeaker, "龙：",
     "龙语者 龙魂使者 游侠 风行者 影舞者 龙心武者 驭龙斗士 神圣武士 龙之舞者 龙翼舞者 "
     "龙息术士 龙威剑客 龙血武者 龙影行者 龙驯者 龙骑将 龙心导师 龙语诗人 龙影猎手 神谕者"},
};

constexpr int CompensationTaken = 666; // in the role's pet5

// An unknown or empty job gives a line of empty texts, so its title and prefix come out as "".
JobLine LineOf(const PlayerCopy& pc) {
    const JobLine* line = FindIn(JobLines, pc.jobs, &JobLine::job);
    return line ? *line : JobLine{};
}

// This text is stored in signlist and compared with later, so another format would make earlier
// entries of the day unrecognisable.
std::string Today() {
    return ServerTime().Format("yyyy/MM/dd");
}

}

// ---- membership

const Membership& MembershipOf(int vip) {
    // A level outside the table counts as no membership.
    return Memberships[vip >= 0 && vip < std::ssize(Memberships) ? vip : 0];
}

std::string GetVIP(const PlayerCopy& pc) {
    const char* tag = pc.vip < 4 ? "<color=#00ff00ff>V" : pc.vip == 4 ? "<color=#FFFF00ff>v" : "<color=#ff00ffff>v";
    return tag + Text(pc.vip) + "</color>";
}

std::string MembershipRefusal(const PlayerCopy& pc) {
    int price = MembershipOf(pc.vip).nextPrice;
    // Must come before the comparison with the coins, since a price of 0 would pass as affordable.
    if (price == 0)
        return "会员已经达到最高等级";
    return pc.lingshi < static_cast<float>(price) ? "K币不足，升级下一级vip需要K币" + Text(price) : "";
}

// `from` is the level the purchase was meant for. A repeated call finds that `vip` has moved on
// and does nothing, instead of buying the next, dearer level.
void BuyMembership(Partner& p, int from) {
    if (p.pc.vip != from || p.Refuses(MembershipRefusal(p.pc)))
        return;
    float paid = AddLingshi(p.pc, -static_cast<float>(MembershipOf(from).nextPrice));
    p.pc.vip++;
    p.world.ShowTip("升级成功，消耗K币*" + ConvertNum2(paid));
    p.RefreshAndSave();
}

const Sponsorship& SponsorshipOf(const Player& role) {
    int level = role.xo->vip;
    return Sponsorships[level >= 0 && level < std::ssize(Sponsorships) ? level : 0];
}

// ---- rank

std::int64_t Prestige(const PlayerCopy& pc) {
    // Seclusion adds its kills to killoff.
    return pc.killdog + pc.killoff;
}

void Promote(Partner& p) {
    const RankRow* next = RowAt(p.tables.joblist, p.pc.joblv + 1);
    if (!next)
        return p.world.ShowTip(AtTheTop);
    if (Prestige(p.pc) < next->prestige)
        return p.world.ShowTip("你的威望不足\n击杀怪物和修炼都可获得威望");
    p.pc.joblv++;
    p.world.ShowTip("升级成功");
    p.RefreshAndSave();
}

// ---- job

std::string JobTitle(const PlayerCopy& pc) {
    auto titles = Words(LineOf(pc).titles);
    // Tiers count from 1 and rows from 0: a mage of tier 4 reads row 3, 火舞.
    const std::string_view* title = RowAt(titles, pc.jobQuality - 1);
    return title ? std::string(*title) : "";
}

std::string GetJobStr(const PlayerCopy& pc) {
    return std::string(LineOf(pc).prefix) + JobTitle(pc);
}

int JobChangeCost(const PlayerCopy& pc) {
    // Tier 5 pays 8 vouchers. Tier 1 and a partner without a job would come to 0 or less, so they
    // pay 1.
    return std::max(2 * pc.jobQuality - 2, 1);
}

std::string SameJobRefusal(const PlayerCopy& pc) {
    return "伙伴已经是" + pc.jobs + "了";
}

bool SelectJob(Partner& p, const std::string& job) {
    if (p.Refuses(p.pc.jobs == job ? SameJobRefusal(p.pc) : ""))
        return false;
    int cost = JobChangeCost(p.pc);
    if (p.bag.Count(ids::JobVoucher) < cost) {
        p.world.ShowTip(std::string("缺少 转职凭证") + InTheShop);
        return false;
    }
    p.bag.AddItem(ids::JobVoucher, -cost);
    p.pc.jobs = job;
    // A first job starts at tier 1; a change of job keeps the tier reached.
    p.pc.jobQuality = std::max(p.pc.jobQuality, 1);
    p.world.ShowTip("恭喜你转职成为 " + job);
    p.RefreshAndSave();
    return true;
}

int LevelToAdvance(const PlayerCopy& pc) {
    // Tier 1 needs level 150, tier 5 level 350.
    return 50 * std::max(pc.jobQuality, 1) + 100;
}

// The price jumps after tier 17: that tier costs 34 vouchers, the next ones 100. A dragon speaker
// pays 102 and 300.
int UsualAdvanceCost(const PlayerCopy& pc) {
    constexpr int LastCheapTier = 17;
    return pc.jobQuality <= LastCheapTier ? 2 * pc.jobQuality : 100;
}

int AdvanceCost(const PlayerCopy& pc) {
    return UsualAdvanceCost(pc) * (pc.jobs == DragonSpeaker ? 3 : 1);
}

// The first reason that applies is the one told, so the missing job is tested before anything that
// depends on the tier.
std::string AdvanceRefusal(const PlayerCopy& pc) {
    if (pc.level < 150)
        return "150级开放职业进阶，需要消耗转职凭证，龙语者消耗三倍";
    if (pc.jobs.empty() || pc.jobQuality < 1)
        return "你还没有职业，无法进阶，点击背包》道具》转职凭证》选择自己的职业后可以进行职业进阶";
    if (pc.jobQuality >= LastJobTier)
        return AtTheTop;
    if (pc.level < LevelToAdvance(pc))
        return "第" + Text(pc.jobQuality) + "次职业进阶，需要伙伴等级达到" + Text(LevelToAdvance(pc)) + "级";
    return "";
}

void AdvanceJob(Partner& p) {
    if (p.Refuses(AdvanceRefusal(p.pc)))
        return;
    int cost = AdvanceCost(p.pc);
    if (p.bag.Count(ids::JobVoucher) < cost)
        return p.world.ShowTip("需要 转职凭证*" + Text(cost) + InTheShop);
    p.bag.AddItem(ids::JobVoucher, -cost);
    p.pc.jobQuality++;
    // The title is read after the tier has risen, so the message names the new one.
    p.world.ShowTip("恭喜你进阶成为 " + JobTitle(p.pc));
    p.RefreshAndSave();
}

// ---- days

bool SignedToday(const PlayerCopy& pc) {
    return Has(pc.signlist, Today());
}

void Sign(Partner& p) {
    constexpr int DailyPay = 100'000;
    PlayerCopy& pc = p.pc;
    if (SignedToday(pc))
        return p.world.ShowTip("你已经签到过了");
    int pay = DailyPay;
    std::string details = "其中签到" + Text(DailyPay);
    // A card loses a day for each sign-in, not for each calendar day. With only the gold card
    // running, the pay is 100000 + 200000 = 300000.
    for (const MonthCard2& card : MonthCards)
        if (int& days = pc.log.*card.daysLeft; days >= 1) {
            days--;
            pay += card.daily;
            details += std::string("，") + card.name + Text(card.daily);
        }
    pc.signlist.push_back(Today());
    // Makes the stages sweepable again, and sets the share back to 1 after Win has lowered it.
    pc.log.clearCopy.clear();
    pc.log.clearBOSS.clear();
    pc.clearLST = false;
    pc.dayHitCount = 0;
    pc.logperson = 1;
    // The call inside the message is what pays the coins, so it must stay when the text changes.
    p.world.ShowTip("签到成功，获得K币*" + ConvertNum2(AddLingshi(pc, static_cast<float>(pay))) + "\n" + details);
    p.uploadDue = true;
    p.RefreshAndSave();
}

bool TookCompensation(const Player& role) {
    return role.pet5 == CompensationTaken;
}

void OldVersion(Partner& p) {
    constexpr int FirstLevel = 100, Crystals = 500;
    constexpr float Coins = 3'000'000;
    if (TookCompensation(p.role))
        return p.world.ShowTip("已经领取过补偿");
    if (p.pc.level < FirstLevel)
        return p.world.ShowTip("需要100级以上才可以领取版本补偿");
    // The mark is kept on the role and not on the partner, so the role is paid once whatever
    // happens to the partner's record.
    p.role.pet5 = CompensationTaken;
    p.bag.AddItem(ids::Crystal, Crystals);
    AddLingshi(p.pc, Coins);
    p.world.ShowTip(Red("获得版本补偿" + ::ConvertNum2(Coins) + "KB，九天魔晶*" + Text(Crystals) + "，详情请看公告"));
    p.RefreshAndSave();
}

}
