#pragma once
#include "activities/Claim.h"

// The pages whose keys end in the week: what a role has reached pays anew from each Monday on.

ClaimPage MonthGiftPage(const Player& role, DateTime now); // 月初大礼包, 月末大礼包
ClaimPage PowerPage(const Player& role, DateTime now);     // 个人造化
ClaimPage HuntPage(const Player& role, DateTime now);      // 降妖伏魔
ClaimPage SpendingPage(const Player& role, DateTime now);  // 累计消费
// These list the ten lowest that aren't taken yet.
ClaimPage EndlessPage(const Player& role, DateTime now);    // 无尽挑战
ClaimPage TowerPage(const Player& role, DateTime now);      // 通天挑战
ClaimPage VipPage(const Player& role, DateTime now);        // VIP返利
ClaimPage DivinePage(const Player& role, DateTime now);     // 神装收集
ClaimPage MembershipPage(const Player& role, DateTime now); // 冠名福利
