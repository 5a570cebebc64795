#pragma once
#include "partner/Partner.h"

// What the partner is in the world: its membership, its official rank, its job, and its daily sign-in.
namespace partner {

struct Membership {
    float drop, values; // bonuses, as fractions
    int hours;          // more of seclusion
    float secondsAKill; // in seclusion
    int nextPrice;      // 0 for the highest
};
const Membership& MembershipOf(int vip);
// The tag behind the partner's name.
std::string GetVIP(const PlayerCopy& pc);
std::string MembershipRefusal(const PlayerCopy& pc);
// Buys the level after `from`, if the partner is still there.
void BuyMembership(Partner& p, int from);

// What the role's sponsor level gives its partner.
struct Sponsorship {
    const char* name;
    float dropFactor, values;
};
const Sponsorship& SponsorshipOf(const Player& role);

// It is never spent.
std::int64_t Prestige(const PlayerCopy& pc);
void Promote(Partner& p);

inline constexpr auto Warrior = "战士", Mage = "法师", Knight = "骑士", DragonSpeaker = "龙语者";
inline constexpr int LastTier = 20;
// The title of the partner's job and tier; "" without one.
std::string JobTitle(const PlayerCopy& pc);
// The same behind the job's first character: "法：火舞".
std::string GetJobStr(const PlayerCopy& pc);
// In vouchers.
int JobChangeCost(const PlayerCopy& pc);
std::string HasJob(const PlayerCopy& pc); // what is said to who pays for the job that the partner has
bool SelectJob(Partner& p, const std::string& job);
int AdvanceLevel(const PlayerCopy& pc);
int UsualAdvanceCost(const PlayerCopy& pc);
int AdvanceCost(const PlayerCopy& pc); // a dragon speaker pays more
// Whatever it costs.
std::string AdvanceRefusal(const PlayerCopy& pc);
void AdvanceJob(Partner& p);

struct MonthCard2 {
    const char* name;
    int LogSetting2::*daysLeft;
    int days, atOnce, daily; // K coins
};
inline constexpr MonthCard2 MonthCards[] = {{"黄金月卡", &LogSetting2::goldCard, 30, 1'800'000, 200'000},
                                            {"钻石月卡", &LogSetting2::GemCard, 30, 3'600'000, 300'000},
                                            {"至尊月卡", &LogSetting2::MaxCard, 999, 7'600'000, 500'000}};
bool SignedToday(const PlayerCopy& pc);
// Pays the day and begins it: sweeps and kills count anew.
void Sign(Partner& p);

// The compensation that every role can take once.
bool Compensated(const Player& role);
void OldVersion(Partner& p);

}
