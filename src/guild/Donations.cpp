/*
 * Decides how much a role may donate to its guild and books the donation on both sides. A step
 * turns into a Donation by the role's strength, the refusal functions check it, CreditDonation
 * adds it to the guild, and ReDuceGOld takes the gold from the role. The guild comes first:
 * ReDuceGOld assumes that the gold is already in the treasury.
 */
#include "guild/Donations.h"
#include "engine/Numbers.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/SharedLimits.h"
#include "model/Trade.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr int Source = 214;
constexpr float StrongPower = 1e14f;

// Smallest first and largest last: DonateTodayRefusal takes its minimum from the first entry, and
// IsLargest compares with the last. The largest step goes by `cardB`, so its level of 0 isn't
// used.
constexpr DonationStep Steps[] = {{"3", 30, 3'000, 200},        {"10", 100, 10'000, 220},
                                  {"50", 500, 50'000, 230},     {"100", 1'000, 100'000, 248},
                                  {"500", 5'000, 500'000, 258}, {"2000", 20'000, 1'000'000, 0}};

bool IsLargest(const DonationStep& step) {
    return step.button == std::rbegin(Steps)->button;
}
}

std::span<const DonationStep> DonationSteps() {
    return Steps;
}

Donation DonationStep::For(const Player& role) const {
    // The level must be exceeded: with enough power, level 201 gives 3000 units at the first step,
    // while level 200 gives 30.
    bool more = IsLargest(*this) ? role.cardB : role.level > levelAbove && role.ce > StrongPower;
    return {more ? larger : usual};
}

std::string DonationStep::Refusal(const Player& role) const {
    // Smaller steps have no condition of their own.
    if (!IsLargest(*this))
        return "";
    if (role.cardB)
        return role.level > 498 && role.ce > 2e15f ? "" : "需要等级大于等于499级，并且战力大于2000兆";
    return role.level > 398 && role.ce > 1e13f ? "" : "需要等级大于等于399级，并且战力大于10兆";
}

std::string DonateTodayRefusal(const Player& role) {
    if (role.Gold() < Donation{Steps[0].usual}.Gold())
        return "金币不足30兆，无法捐献";
    return role.log->donate && !GameConfig::EditorVersion() ? "一天只能捐献一次\n从捐献的第二天起，签到后可以再捐" : "";
}

std::string DonateRefusal(const Player& role, const Gang& gang, Donation donation) {
    // A donation may fill the treasury exactly to its cap.
    if (gang.gangGoldCurrent + donation.Gold() > gang.gangGoldMax)
        return "超出金库上限，请先升级";
    return role.Gold() > donation.Gold() ? "" : "捐献的单位是兆，并且最低捐献30兆，请查看是否拥有足够的金币";
}

std::string CreditDonation(Gang& gang, const Player& role, Donation donation, DateTime now) {
    GangGroup* member = gang.Member(role.id);
    // The date as one number grows from day to day, so Deed can use `nc` as the mark of a
    // donation.
    int today = numbers::ParseInt(now.Format("yyyyMMdd"));
    if (!member)
        return "帮派数据错误，请重新登陆5";
    if (member->nc == today && !GameConfig::EditorVersion())
        return "今天已经捐献过了哦，有bug希望及时反馈谢谢";
    // All checks come before the first change, so a refused donation leaves the guild as it was.
    if (std::string refusal = DonateRefusal(role, gang, donation); !refusal.empty())
        return refusal;
    gang.gangGoldCurrent += donation.Gold();
    member->nc = today;
    member->UpdateGroup(role);
    AddToTally(member->contribution, donation.Contribution());
    AddToTally(member->allCon, donation.Contribution());
    return "";
}

void ReDuceGOld(Player& role, Donation donation) {
    // The guild already has the gold, even if the role has spent some of it while the server was asked.
    Trade trade;
    // A role with 20 trillion left of a donation of 30 pays 20, yet gets the full contribution.
    trade.Take(Currency::Gold, std::min(donation.Gold(), role.Gold()));
    trade.Give(Currency::Contribution, donation.Contribution());
    trade.Settle(Source);
    role.ll.push_back(donation.units);
    // Set whatever the day of the donation; Deed's PayForDonation corrects it for one sent on an
    // earlier day.
    role.log->donate = true;
    if (role.log->gx >= shared_limits::MostContribution)
        Game().ShowRollTip("贡献超过20亿将不会再增加");
    Game().ShowTip("捐献成功，失去金币 " + ConvertNum2(donation.Gold()));
    Game().SaveGame(true);
}
