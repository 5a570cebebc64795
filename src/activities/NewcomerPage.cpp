/*
 * Builds the page's claims from the role and the state of its server. Two pills, a set of
 * materials and the upgrade materials come first, each with its own level limits; a compensation
 * follows, whose size depends on how many other gifts the role could still take. Gift gives them
 * all a common form, and HadGift looks up the same keys in the same ledger, so the two must agree
 * on how a level is written.
 */
#include "activities/NewcomerPage.h"
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Calendar.h"
#include <algorithm>

using numbers::Text;

namespace {
constexpr int FirstDivineLevel = 105;
constexpr int UpgradeLevels[] = {150, 155, 160, 165, 170, 175, 180, 185};
constexpr float LastHelpedLevel = 350;
const DateTime EndOfFounders(2019, 8, 1); // roles made before it were promised three more gifts

bool HadGift(const Player& role, int level) {
    return Has(role.lr, Text(level));
}

// The gift that is named after a level. `lack` is empty when the role may have it.
Claim Gift(int level, Rewards rewards, const std::string& lack, const std::string& refusal, std::string thanks) {
    // `refusal` is the long explanation and is dropped when nothing is lacking; `lack` is the
    // short reason and is passed on as it is.
    return {.title = Text(level) + "级",
            .key = Text(level),
            .rewards = std::move(rewards),
            .refusal = lack.empty() ? "" : refusal,
            .lack = lack,
            .ledger = &BaseRole::lr,
            .thanks = std::move(thanks)};
}

// The limit is the start of the next level: with lastLevel 59, a role at 59 qualifies and one at
// 60 is too late.
Claim Pill(const Player& role, int lastLevel, const std::string& pill) {
    Rewards rewards{{pill, 1}};
    return Gift(
        lastLevel, rewards, role.level < static_cast<float>(lastLevel + 1) ? "" : "已错过",
        "不满足领取条件\n所有区服小于" + Text(lastLevel + 1) + "级可领取" + pill + "一枚",
        "得到" + RewardsText(rewards) +
            "\nZorvane六周年，59级送筑基丹，89级送昊元丹，助力直升119级！\n每升5级送神行散*5，光速打怪，悠闲收菜");
}

std::string LackForMaterials(const Player& role, int level, bool open) {
    if (!open)
        return "未开放";
    // Both ends are included: for the gift of level 150, roles from 150 up to exactly 350 qualify.
    if (role.level < static_cast<float>(level))
        return Text(level) + "级可领";
    return role.level > LastHelpedLevel ? "已错过" : "";
}

// How many other gifts the role qualifies for and hasn't taken, even if the page doesn't offer them now. Some are only
// for roles in an older area. The more there are, the smaller the compensation.
int OtherGiftsUntaken(const Player& role, const Newcomers& server) {
    // The number of areas newer than the role's: 2 for area 3 when the newest is 5, and 0 in the
    // newest itself.
    int behind = server.newestArea - server.area, untaken = 0;
    auto count = [&](int gift, bool earned) { untaken += earned && !HadGift(role, gift); };
    auto reached = [&](int level) { return role.level >= static_cast<float>(level); };
    count(59, !reached(60));
    count(89, !reached(90));
    count(FirstDivineLevel, behind > 0 && reached(FirstDivineLevel) && role.level <= 150);
    // Compensation asks from level 190 on, where all eight of these levels are reached. Up to
    // level 200, four untaken ones are therefore enough to exceed its limit of three.
    for (int level : UpgradeLevels)
        count(level, behind > 1 && reached(level) && role.level <= 200);
    bool founder = CreatedAt(role, EndOfFounders) < EndOfFounders;
    for (int level : {209, 239, 255})
        count(level, behind > 0 && reached(level) && founder);
    return untaken;
}

Claim Compensation(const Player& role, const Newcomers& server) {
    constexpr int Key = 256, Card = 15, MostOthersUntaken = 3;
    constexpr float FirstLevel = 190;
    int othersUntaken = role.level < FirstLevel ? 0 : OtherGiftsUntaken(role, server);
    // No other gift untaken gives 4 packs, one gives 3, two or more give 2. A founder at level 240
    // in an older area who has taken neither 209 nor 239 gets 4 - 2 = 2. Below level 190 nothing
    // is counted, so the claim lists 4 packs although it is still refused.
    Rewards rewards{{"神壕礼包", std::max(4 - othersUntaken, 2)}};
    std::string lack = role.level < FirstLevel ? "190级可领" : othersUntaken > MostOthersUntaken ? "不符合" : "";
    Claim claim = Gift(Key, rewards, lack, "不满足领取条件。\n对于以上萌新政策享受不足3个并且大于190级的玩家才可以领取",
                       "对于以上萌新政策享受不足3个的玩家补偿如下\n得到" + RewardsText(rewards));
    // Replaces the title that Gift made from the key, which would read as level 256.
    claim.title = "补偿奖励";
    claim.card = Card;
    return claim;
}
}

ClaimPage NewcomerPage(const Player& role, const Newcomers& server) {
    bool allOpen = Contains(server.welfare, "155");
    bool firstOpen = allOpen || Contains(server.welfare, "105");
    const Rewards set{{"玄星石", 800}, {"极冰石胆", 160}}, piece{{"玄星石", 200}, {"极冰石胆", 40}};

    std::vector<Claim> claims{Pill(role, 59, "筑基丹"), Pill(role, 89, "昊元丹")};
    claims.push_back(Gift(FirstDivineLevel, set, LackForMaterials(role, FirstDivineLevel, firstOpen),
                          "不满足领取条件。\n新区福利，开区前90天可领取一套105神装兑换材料",
                          "得到" + RewardsText(set, "\n得到") + "\n新区福利，开局送一套105神装"));
    for (int level : UpgradeLevels)
        claims.push_back(Gift(level, piece, LackForMaterials(role, level, allOpen),
                              "不满足领取条件。\n新区福利，开区前90天可领取一件105升155神装升级材料",
                              "获得" + RewardsText(piece, "\n获得")));
    // Numbers the eleven claims made so far 1 to 11. The compensation is added after this loop so
    // that it keeps its own card number, 15.
    for (int card = 1; Claim & claim : claims)
        claim.card = card++;
    claims.push_back(Compensation(role, server));
    std::string areas = server.newestArea > 1 ? "【1-" + Text(server.newestArea) + "区】" : "";
    return {areas + "每个角色每份只领一次", Untaken(role, claims, claims.size())};
}
