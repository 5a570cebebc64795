#pragma once
#include "partner/Partner.h"

// The partner's membership, official rank, job and daily sign-in.
namespace partner {

struct Membership {
    float drop, values;   // bonuses, as fractions; `values` are attack, defence and life
    int hours;            // added to the longest seclusion
    float secondsPerKill; // in seclusion
    int nextPrice;        // in K coins; 0 at the highest level
};
const Membership& MembershipOf(int vip);
// The tag after the partner's name, which shows its membership.
std::string GetVIP(const PlayerCopy& pc);
// Why the next membership level can't be bought; "" when it can.
std::string MembershipRefusal(const PlayerCopy& pc);
// Buys the membership level after `from`, unless the partner no longer has `from`.
void BuyMembership(Partner& p, int from);

// What the role's sponsor level gives its partner.
struct Sponsorship {
    const char* name;
    float dropFactor, values;
};
const Sponsorship& SponsorshipOf(const Player& role);

// What official ranks are reached with. It is never spent.
std::int64_t Prestige(const PlayerCopy& pc);
void Promote(Partner& p);

inline constexpr auto Warrior = "战士", Mage = "法师", Knight = "骑士", DragonSpeaker = "龙语者";
inline constexpr int LastJobTier = 20;
// The title of the partner's job and tier; "" without a job.
std::string JobTitle(const PlayerCopy& pc);
// The title of the job and tier after the job's first character: "法：火舞".
std::string GetJobStr(const PlayerCopy& pc);
// The price of another job, in job vouchers.
int JobChangeCost(const PlayerCopy& pc);
// What the player is told when he picks the job that the partner already has.
std::string SameJobRefusal(const PlayerCopy& pc);
bool SelectJob(Partner& p, const std::string& job);
// What the job's next tier takes: a level of the partner, and a number of job vouchers.
int LevelToAdvance(const PlayerCopy& pc);
int UsualAdvanceCost(const PlayerCopy& pc);
int AdvanceCost(const PlayerCopy& pc); // three times the usual for a dragon speaker
// Why the job can't advance, leaving the price aside; "" when it can.
std::string AdvanceRefusal(const PlayerCopy& pc);
void AdvanceJob(Partner& p);

struct MonthCard2 {
    const char* name;
    int LogSetting2::*daysLeft;
    int days;
    int atOnce, daily; // K coins
};
inline constexpr MonthCard2 MonthCards[] = {{"黄金月卡", &LogSetting2::goldCard, 30, 1'800'000, 200'000},
                                            {"钻石月卡", &LogSetting2::GemCard, 30, 3'600'000, 300'000},
                                            {"至尊月卡", &LogSetting2::MaxCard, 999, 7'600'000, 500'000}};
bool SignedToday(const PlayerCopy& pc);
// Pays the daily reward and begins a new day: sweeps and kills are counted from 0.
void Sign(Partner& p);

// Whether the role has taken the compensation that OldVersion pays once.
bool TookCompensation(const Player& role);
void OldVersion(Partner& p);

}
