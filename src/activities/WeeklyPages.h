#pragma once
#include "activities/Claim.h"

// Pages whose claims have the week in their keys: what a role has reached pays again every week, from Monday on.

ClaimPage MonthGiftPage(const Player& role, DateTime now); // 月初大礼包, 月末大礼包
ClaimPage PowerPage(const Player& role, DateTime now);     // 个人造化
ClaimPage HuntPage(const Player& role, DateTime now);      // 降妖伏魔
ClaimPage SpendingPage(const Player& role, DateTime now);  // 累计消费
// These pages list only the ten lowest claims that the role hasn't taken yet.
ClaimPage EndlessPage(const Player& role, DateTime now);    // 无尽挑战
ClaimPage TowerPage(const Player& role, DateTime now);      // 通天挑战
ClaimPage VipPage(const Player& role, DateTime now);        // VIP返利
ClaimPage DivinePage(const Player& role, DateTime now);     // 神装收集
ClaimPage MembershipPage(const Player& role, DateTime now); // 冠名福利
