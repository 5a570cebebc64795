/*
 * Runs the climb up a tower whose progress is one number, pc.lingshouLV, the count of cleared
 * floors. Rows count from 0, so the same number is the index of the next floor's row. Fighting and
 * sweeping both check the role's bag for room first, and only then change the partner and pay
 * fragments and experience.
 */
#include "partner/Tower.h"
#include "model/Rewards.h"
#include "model/Trade.h"
#include "partner/Growth.h"
#include "partner/Words.h"

namespace partner {
namespace {

constexpr auto Fragments = "<color=red>圣装圣器碎片</color>";
constexpr auto WhereTheyAre = "\n获得圣装圣器碎片在角色背包，在外域可使用";

// With 12 floors cleared this reads row 11. The callers turn away a count of 0 first, which would
// ask for row -1.
const TowerFloor& LastCleared(const Partner& p) {
    return NearestRow(p.tables.lingshoulist, p.pc.lingshouLV - 1);
}

// Each kind gets half, rounded down: 7 fragments make 3 and 3. The room check and the payment both
// build their gift here, so they agree on the amounts.
Trade FragmentGift(int fragments) {
    return ::GiftOf({{"圣装碎片", fragments / 2}, {"圣器碎片", fragments / 2}});
}

std::string RoomRefusal(int fragments) {
    std::string refusal = FragmentGift(fragments).Refusal();
    return refusal.empty() ? "" : "角色的背包放不下圣装圣器碎片\n" + refusal;
}

// Gives the role the fragments and returns how many there are of each kind.
int GiveFragments(int fragments) {
    constexpr int Source = 1;
    FragmentGift(fragments).Settle(Source);
    return fragments / 2;
}

}

std::string FloorRefusal(const Partner& p) {
    const TowerFloor* floor = RowAt(p.tables.lingshoulist, p.pc.lingshouLV);
    return floor ? RoomRefusal(floor->fragments) : AtTheTop;
}

std::optional<Bout> FightFloor(Partner& p) {
    if (p.Refuses(FloorRefusal(p)))
        return std::nullopt;
    const TowerFloor* floor = RowAt(p.tables.lingshoulist, p.pc.lingshouLV);
    Bout bout = Fight(p.pc, floor->beast, Stakes::CanLose);
    if (bout.fight.thiswin) {
        // The floor was looked up before this increment and still points at the row just fought,
        // so the prize below is that floor's and not the next one's.
        bout.news = "挑战" + Text(++p.pc.lingshouLV) + "层灵兽塔成功" + WhereTheyAre;
        int each = GiveFragments(floor->fragments);
        float exp = AddExp(p, static_cast<float>(floor->beast.exp));
        bout.after.push_back("你战胜了" + floor->beast.nick + " 获得" + Fragments + "*" + Text(each) + "，经验*" +
                             ConvertNum2(exp));
    }
    p.FinishFight();
    return bout;
}

void SweepTower(Partner& p) {
    PlayerCopy& pc = p.pc;
    if (pc.clearLST)
        return p.world.ShowTip("每天只能扫荡一次灵兽塔！\n伙伴签到后恢复");
    if (pc.lingshouLV < FirstSweptFloor)
        return p.world.ShowTip("灵兽塔10层以上可扫荡");
    // Comes before the flag is set, so a full bag doesn't use up the day's sweep.
    if (p.Refuses(RoomRefusal(LastCleared(p).sweepFragments)))
        return;
    pc.clearLST = true;
    pc.killdog += pc.lingshouLV;
    int each = GiveFragments(LastCleared(p).sweepFragments);
    float exp = AddExp(p, LastCleared(p).sweepExp);
    p.world.ShowTip("你击败了" + Text(pc.lingshouLV) + "只灵兽，获得" + Fragments + "碎片*" + Text(each) + "，经验*" +
                    ConvertNum2(exp) + "其中经验加成" + Percent(pc.moreExp - 1));
    p.RefreshAndSave();
}

std::string TowerSummary(const Partner& p) {
    if (p.pc.lingshouLV < 1)
        return std::string("一层一只灵兽，每层可获得经验和") + Fragments + "\n10级可扫荡灵兽塔";
    auto prize = [](float exp, int fragments) {
        return "获得经验*" + ConvertNum2(exp) + "、" + Fragments + "*" + Text(fragments / 2);
    };
    const TowerFloor& floor = LastCleared(p);
    // The level in the title is the count plus 99, so one cleared floor reads "Lv.100".
    std::string text = "<size=32>" + Lv(p.pc.lingshouLV + 99) + " 灵兽塔</size>\n本层" +
                       prize(static_cast<float>(floor.beast.exp), floor.fragments);
    if (p.pc.lingshouLV < FirstSweptFloor)
        return text + "\n10级可扫荡灵兽塔";
    return text + "\n扫荡" + prize(floor.sweepExp, floor.sweepFragments) + WhereTheyAre;
}

}
