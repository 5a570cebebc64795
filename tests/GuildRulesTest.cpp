/*
 * Checks the guild's rules by calling them directly on one guild record and one role, with no
 * server between. The fixture fills both with known numbers; a test then changes a few fields,
 * calls a rule and looks at the refusal text, the record and the role. Donations and boss fights
 * come in two steps: CreditDonation and FightBoss change the guild, then ReDuceGOld and Settle
 * change the role. Posts and boss rewards are read from gang.old, a packed copy of the guild, and
 * not from the live fields, so a test must set those fields before it packs them.
 */
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "guild/BossRewards.h"
#include "guild/Bosses.h"
#include "guild/Buildings.h"
#include "guild/Donations.h"
#include "guild/GangGoods.h"
#include "guild/GangSettings.h"
#include "guild/PowerRewards.h"
#include "model/SharedLimits.h"
#include "tests/Rules.h"
#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// The same date stands in the fixture's signlist, so rules that ask for a sign-in are met on this
// day. Tests reach later days by adding to it.
const DateTime Monday(2026, 1, 5, 10);

GangGroup Member(const std::string& id, float hit = 0, int rounds = 0) {
    GangGroup member;
    member.id = id;
    member.nickname = "侠" + id;
    member.cycleHit = hit;
    member.cycleCount = rounds;
    return member;
}

// The button must belong to one of the Buildings(), because the result of the search is
// dereferenced without a check.
const Building& Named(std::string_view button) {
    return *std::ranges::find(Buildings(), button, &Building::button);
}

class GuildRules : public Rules {
protected:
    // AddMaster comes after the member list is filled, because it names a master only if the id
    // belongs to a member. The mIndex of 0 means that no boss has life left, which lets a test
    // open one at once.
    GuildRules() {
        int place = 0;
        for (const char* item : {"咖喱饭", "蛋炒饭", "天罚残页", "心法直升卷"})
            PutItem(++place, item);
        Load();
        role->id = "1";
        role->level = 200;
        role->attack2 = role->maxHp2 = 1e9f;
        role->log->signlist = {"2026-01-05"};
        gang.gangNumberList = {Member("1"), Member("2")};
        gang.mIndex = 0;
        AddMaster(gang, {"1"}, Monday);
        NumPepole(gang);
    }
    // The dice are random here, so a test that uses this may assert only what holds for whatever
    // they roll.
    BossFight Fight(DateTime now = Monday, bool newYear = false) {
        return FightBoss(gang, *role, now, Random::Dice(), newYear);
    }
    // Stands in for a boss of this level having fallen. The entry is numbered by the wins before
    // it, so the first call with level 5 adds "0_5" and the next "1_5". Pack comes last, so that
    // the copy holds the new level and the new entry.
    void KeepSnapshot(int level) {
        gang.copyLV = level;
        gang.numberOfWIN.push_back(std::to_string(gang.numberOfWIN.size()) + "_" + std::to_string(level));
        gang.old = Pack(gang);
    }

    ::Gang gang;
};

}

TEST_F(GuildRules, MastersAreWholeIdsAndWhoWasHandedTheGuildLeads) {
    gang.mIndex = 1;
    gang.gangNumberList = {Member("100"), Member("1001"), Member("7"), Member("9")};
    // The nickname carries markup and ends in "_100", which looks like the id part of a master
    // entry. Both the tag and the underscore must go, or member 100 could pass for a master.
    gang.Member("1001")->nickname = "<size=99>坏_100";
    // Masters follow the order of this list, not that of the members, and 404 is left out because
    // no member has that id.
    AddMaster(gang, {"7", "1001", "404"}, Monday);
    EXPECT_THAT(gang.Master, ElementsAre("<color=red>侠7</color>_7", "<color=orange>坏100</color>_1001"));
    EXPECT_FALSE(IsMaster(gang, "100"));

    // The guild is handed over twice. The size stays 2 after the second time, so the new heir
    // takes the place of the one before and does not join him; the named master 7 remains in
    // second place.
    for (const char* heir : {"9", "100"}) {
        EXPECT_EQ(HandOver(gang, heir), "");
        AddMaster(gang, {"7"}, Monday);
        EXPECT_EQ(gang.Master.size(), 2);
        EXPECT_EQ(MasterId(gang.Master[0]), heir);
    }
    EXPECT_NE(HandOver(gang, "404"), "");
}

TEST_F(GuildRules, WithoutNamedMastersTheFirstGreatDonorLeads) {
    // Exactly a million is not enough: the total must exceed it, as 1,000,001 does. The id "0" in
    // the list matches no member, so nobody is named.
    gang.Member("1")->allCon = 1'000'000;
    AddMaster(gang, {"0"}, Monday);
    EXPECT_TRUE(gang.Master.empty());
    gang.Member("2")->allCon = 1'000'001;
    AddMaster(gang, {"0"}, Monday);
    EXPECT_THAT(gang.Master, ElementsAre("侠2_2"));
}

TEST_F(GuildRules, PostsGoByTheDamageToTheLastBossThatFell) {
    // Member 1 leads because the fixture made him master, not through his 9999. Behind him come 11
    // and 12 with 900, then 10 with 500, then 13 to 59, who have no hits and keep their order in
    // the list. That makes 55 the 46th after the leader and 56 the 47th, which is where the inner
    // posts end.
    gang.gangNumberList = {Member("1", 9999), Member("10", 500), Member("11", 900), Member("12", 900)};
    for (int id = 13; id < 60; id++)
        gang.gangNumberList.push_back(Member(std::to_string(id)));
    Posts posts;
    posts.GetPost(gang);
    EXPECT_FALSE(posts.Of("11"));
    // Text that cannot be unpacked must be borne like an empty snapshot, without an exception.
    gang.old = "not a record";
    posts.GetPost(gang);
    KeepSnapshot(5);
    posts.GetPost(gang);
    for (auto [id, post] :
         {std::pair{"1", "帮主"}, {"11", "护法"}, {"12", "护法"}, {"10", "长老"}, {"55", "内门"}, {"56", "帮众"}})
        EXPECT_THAT(posts.Label(gang, id), HasSubstr(post)) << id;
}

TEST_F(GuildRules, ManyLooksLeaveTheFreePostsToWhoFightsTheNextBoss) {
    KeepSnapshot(5);
    Posts posts;
    // Asking for the posts again must not use up places. If the fifty looks each took some, member
    // 3 would find none left after the next boss.
    for (int look = 0; look < 50; look++)
        posts.GetPost(gang);
    gang.gangNumberList.push_back(Member("3", 900));
    KeepSnapshot(5);
    posts.GetPost(gang);
    EXPECT_THAT(posts.Label(gang, "3"), HasSubstr("护法"));
}

TEST(Guild, AreasShareTheirRecordInGroups) {
    // A group is known by its lowest area: 4 and 22 both give 1, while 24 gives 23 and 28 gives
    // 27.
    for (auto [area, shared] : {std::pair{4, 1}, {22, 1}, {24, 23}, {28, 27}, {29, 29}})
        EXPECT_EQ(GuildArea(area), shared);
}

TEST_F(GuildRules, ADonationPaysForTheFirstUpgrades) {
    role->SetGold(1e14);
    // One unit is 10^12 gold, so 30 units take 3e13 of the 1e14 and earn 30 × 10,000 = 300,000
    // contribution. CreditDonation books the guild's side; the gold leaves the role in ReDuceGOld.
    ASSERT_EQ(CreditDonation(gang, *role, {30}, Monday), "");
    ReDuceGOld(*role, {30});
    EXPECT_EQ(role->Gold(), 7e13);
    EXPECT_EQ(role->log->gx, 300'000);
    EXPECT_EQ(gang.Member("1")->contribution, 300'000);
    // This is 1.02e14 rounded to the nearest float, hence the odd digits in an exact comparison.
    EXPECT_EQ(gang.gangGoldMax, 102000003907584);
    EXPECT_EQ(gang.gangMaxNumber, 10'009);

    EXPECT_EQ(Upgrade(gang, Named("Level"), "2"), "没有权限");
    EXPECT_EQ(Upgrade(gang, Named("Level"), "1"), "");
    // The first guild level costs 2e12 of the 3e13 and raises the member limit by 20.
    EXPECT_NEAR(gang.gangGoldCurrent, 2.8e13, 1e6);
    EXPECT_EQ(gang.gangMaxNumber, 10'029);
    EXPECT_EQ(Upgrade(gang, Named("Attack"), "1"), "");
    // The second raise would lift this building above the guild's own level, so it is refused
    // although the gold is there.
    EXPECT_EQ(Upgrade(gang, Named("Attack"), "1"), "其他建筑不可高于帮会等级");
    EXPECT_NEAR(gang.gangGoldCurrent, 2.8e13 - 1.61e12, 1e6);
    // The next guild level costs 4e12, so 3.9e12 falls just short.
    gang.gangGoldCurrent = 3.9e12;
    EXPECT_EQ(Upgrade(gang, Named("Level"), "1"), "金库资金不足");
}

TEST_F(GuildRules, ADonationIsOnceADateWithinTheTreasuryAndSaturates) {
    role->SetGold(2.9e13);
    EXPECT_EQ(DonateTodayRefusal(*role), "金币不足30兆，无法捐献");
    // Exactly 30 units pass the first check, yet CreditDonation refuses them: it wants more gold
    // than the gift itself.
    role->SetGold(3e13);
    EXPECT_EQ(DonateTodayRefusal(*role), "");
    EXPECT_THAT(CreditDonation(gang, *role, {30}, Monday), HasSubstr("是否拥有足够的金币"));
    role->SetGold(1e19);
    // 500 units are 5e14, far above the limit of about 1.02e14. The refusal leaves no trace of a
    // donation, since the smaller gift on the same date still goes through.
    EXPECT_EQ(CreditDonation(gang, *role, {500}, Monday), "超出金库上限，请先升级");
    EXPECT_EQ(CreditDonation(gang, *role, {30}, Monday), "");
    EXPECT_THAT(CreditDonation(gang, *role, {30}, Monday), HasSubstr("今天已经捐献过了"));
    EXPECT_EQ(gang.gangGoldCurrent, 3e13);

    gang.gangGoldMax = 1e30;
    // The fifth of the next month counts as a new date, so the whole date is compared and not just
    // the day. A million units would earn 10^10 contribution, which is more than 32 bits hold, so
    // both totals stop at MostContribution.
    EXPECT_EQ(CreditDonation(gang, *role, {1'000'000}, DateTime(2026, 2, 5)), "");
    ReDuceGOld(*role, {1'000'000});
    EXPECT_EQ(gang.Member("1")->allCon, shared_limits::MostContribution);
    EXPECT_EQ(role->log->gx, shared_limits::MostContribution);
    EXPECT_EQ(DonateTodayRefusal(*role), "一天只能捐献一次\n从捐献的第二天起，签到后可以再捐");
}

TEST_F(GuildRules, TheLargeDonationsWaitForLevelAndPower) {
    struct Case {
        bool card;
        float level, power;
        int second, largest; // in 兆; 0 while it is locked
    };
    // The cases stand in pairs around a limit. The second step rises from 100 to 10,000 between
    // levels 220 and 221 if the power is high enough. The last opens at level 399 with 2e13 power
    // and gives 20,000. With the card it gives 1,000,000, but asks for level 499 and 3e15, and
    // offers nothing below that.
    for (auto [card, level, power, second, largest] : {Case{false, 220, 2e14f, 100, 0},
                                                       {false, 221, 2e14f, 10'000, 0},
                                                       {false, 398, 2e14f, 10'000, 0},
                                                       {false, 399, 1e13f, 100, 0},
                                                       {false, 399, 2e13f, 100, 20'000},
                                                       {true, 498, 3e15f, 10'000, 0},
                                                       {true, 499, 2e15f, 10'000, 0},
                                                       {true, 499, 3e15f, 10'000, 1'000'000}}) {
        role->cardB = card;
        role->level = level;
        role->ce = power;
        const DonationStep& last = DonationSteps().back();
        EXPECT_EQ(DonationSteps()[1].For(*role).units, second) << level;
        // The units of a step count only when it gives no refusal, so a locked one is turned into
        // 0 for the table.
        EXPECT_EQ(last.Refusal(*role).empty() ? last.For(*role).units : 0, largest) << level;
    }
}

TEST(Guild, TheBossGrowsInBands) {
    // Up to 80 the life is 1.5e10 × level², so level 80 has 1.5e10 × 6400 = 9.6e13. The pairs
    // 80/81, 708/709 and 1206/1207 stand on either side of a change of formula. The ratio is
    // compared, because lives run from about 10^12 to 10^20 and no single absolute tolerance would
    // suit them.
    for (auto [level, life] : {std::pair{10, 1.5e12},
                               {80, 9.6e13},
                               {81, 1.02 * 1.5e10 * 6561},
                               {400, 3.66e11 * 160000},
                               {660, (1 + 0.061 * 580) * 3e10 * 660 * 660 * 2.33 * 1.61},
                               {708, 5.55e18},
                               {709, (1 + 0.0659 * 629) * 3e10 * 709 * 709 * 3.61 * 2.56},
                               {1206, 4.85e20},
                               {1207, (1 + 0.1157 * 1127) * 3e10 * 1207 * 1207 * 5.67 * 4.04 * 3.84}})
        EXPECT_NEAR(BossLife(level) / life, 1, 1e-5) << level;
    for (auto [level, scale] :
         {std::pair{1199, 1.0}, {1200, 0.71}, {3700, 0.01}, {5000, 1e-4}, {6199, 6.1e-9}, {6999, 6.1e-14}})
        EXPECT_EQ(DamageScale(level), scale) << level;
}

TEST_F(GuildRules, ABossIsOpenedOnceInFiveDaysAndFoughtOnceADay) {
    gang.Member("2")->cycleHit = 5;
    EXPECT_THAT(FightBossRefusal(gang, *role, Monday), HasSubstr("你来晚了"));
    // Member 2 is no master and may not open a boss. When member 1 does, the hits left from before
    // are wiped, here the 5 of member 2.
    EXPECT_NE(OpenBoss(gang, 80, "2", Monday), "");
    ASSERT_EQ(OpenBoss(gang, 80, "1", Monday), "");
    EXPECT_EQ(AllHits(gang), 0);
    // Two rules block a new boss in turn: until the fifth day the date, 5 + 5 = the 10th, and from
    // then on the boss that is still alive.
    EXPECT_THAT(OpenBoss(gang, 9, "1", Monday + 4 * DateTime::Day), HasSubstr("2026-01-10"));
    EXPECT_EQ(OpenBoss(gang, 9, "1", Monday + 5 * DateTime::Day), "帮派boss还没有击退");

    ASSERT_EQ(FightBossRefusal(gang, *role, Monday), "");
    // The fight enters hits and rounds in the guild at once, but the role gets its contribution,
    // 30 rounds × 35, only through Settle.
    BossFight fight = Fight();
    EXPECT_EQ(role->log->gx, 0) << "nothing before the server has taken it";
    fight.Settle(*role);
    EXPECT_EQ(gang.Member("1")->cycleCount, 30);
    EXPECT_EQ(role->log->gx, 30 * 35);
    EXPECT_EQ(role->mo->GWL1, 0);
    EXPECT_FLOAT_EQ(gang.mIndex, 1 - gang.Member("1")->cycleHit / 9.6e13f);
    EXPECT_EQ(FightBossRefusal(gang, *role, Monday + DateTime::Hour), duel::NoMoreToday);
    // The sign-in of the 5th still serves on the 6th. On the 7th a new one is needed.
    EXPECT_EQ(FightBossRefusal(gang, *role, Monday + DateTime::Day), "");
    EXPECT_THAT(FightBossRefusal(gang, *role, Monday + 2 * DateTime::Day), HasSubstr("签到之后"));
}

TEST_F(GuildRules, TheHeavySwordComesWhenItIsDueAndMeetsTheWeaknessItBrings) {
    OpenBoss(gang, 80, "1", Monday);
    // These two counters make the heavy sword due on the very first blow. That blow does not hang
    // on the dice, so its damage can be compared exactly, while the later tallies only get a lower
    // bound.
    gang.Member("1")->k3 = 800;
    gang.Member("1")->kill = 63;
    BossFight fight = Fight(Monday, true);
    EXPECT_THAT(fight.fightLog.log[0], HasSubstr("轰天雷"));
    EXPECT_THAT(fight.fightLog.log[0], HasSubstr("[虚1]"));
    EXPECT_DOUBLE_EQ(fight.fightLog.logvalue[0].damage, 3 * 3.333311e11);
    EXPECT_GE(fight.tallies.tfhit, 1);
    fight.Settle(*role);
    EXPECT_GE(role->mo->AGWL1, 110);

    role->SetVipscore2(1e6);
    int frenzies = 0;
    // Fight does not ask FightBossRefusal, so a hundred fights on one day are possible here.
    for (int run = 0; run < 100; run++)
        frenzies += Fight().tallies.yzyyhit;
    EXPECT_GT(frenzies, 0) << "a patron's swords come more often, and yet not always";
}

TEST_F(GuildRules, TheBosssPunishmentLeavesEvenTheToughestRoleAlive) {
    // Near 1e20 neighbouring doubles lie 16,384 apart, so life minus 1 is the same number as life.
    // A limit worked out that way would let the punishment kill.
    role->maxHp2 = 1e20f; // too large for a double to hold one point less
    role->attack2 = 1;
    int lowPunishments = 0;
    for (int fight = 0; fight < 200; fight++) {
        GangGroup member = Member("1");
        member.k3 = 800; // the heavy sword comes first, and costs most of the life
        gang.copyLV = 1000;
        // The rounds are run on a local member, without opening a boss or storing anything, so the
        // 200 runs do not influence each other.
        BossRounds rounds(gang, member, *role, Random::Dice(), false);
        rounds.Fight();
        // Looks only at punishments below 0.3 of the full life. Those struck a role that had
        // little left, which is where the limit matters. The line number of a blow leads to its
        // text.
        for (const auto& blow : rounds.fightLog.logvalue)
            if (Contains(rounds.fightLog.log[blow.line], "仙法·天罚") && blow.damage < 0.3e20) {
                lowPunishments++;
                ASSERT_GT(blow.life, 0);
            }
    }
    // Without such a blow the loop would have proved nothing.
    EXPECT_GT(lowPunishments, 0);
}

// This holds whatever the dice say, and however much life the boss drains, or loses by draining too much.
TEST_F(GuildRules, ABossFallsExactlyWhenTheHitsHaveUsedUpItsLife) {
    const ::Gang before = gang;
    int kills = 0;
    for (int run = 0; run < 400; run++) {
        gang = before;
        // Opening wipes the hits, so those of member 2 must be set afterwards. He has dealt 1.4e12
        // of 1.5e12, which leaves 1/15 of the life, and mIndex has to agree.
        OpenBoss(gang, 10, "1", Monday);
        gang.oldhp = static_cast<float>(run % 2 * 60);
        gang.Member("2")->cycleHit = 1.4e12f;
        gang.mIndex = 1 / 15.f;
        BossFight fight = Fight();
        bool fallen = AllHits(gang) >= BossLife(10);
        kills += fallen;
        ASSERT_EQ(fight.fightLog.thiswin, fallen);
        ASSERT_EQ(gang.mIndex <= 0, fallen);
        ASSERT_EQ(gang.numberOfWIN.size(), fallen ? 1 : 0);
        // A win pays the treasury five times the boss's life: 5 × 1.5e12 = 7.5e12.
        ASSERT_NEAR(gang.gangGoldCurrent, fallen ? 7.5e12 : 0, 1e6);
    }
    // Both outcomes must turn up often among the 400 runs, or the comparisons above would have
    // tested just one side.
    EXPECT_GT(kills, 20);
    EXPECT_LT(kills, 380);
}

TEST_F(GuildRules, ABossThatIsStruckDownCountsAsTheHighestBeatenBefore) {
    // Nothing has been beaten yet, so the boss counts as level 1: 5 × 1.5e10 = 7.5e10 gold and the
    // entry "0_1".
    OpenBoss(gang, 6999, "1", Monday);
    EXPECT_THAT(Fight(Monday + 5 * DateTime::Day).fightLog.log.back(), HasSubstr("神罚"));
    EXPECT_NEAR(gang.gangGoldCurrent, 7.5e10, 1e4);
    // The highest win, 80, lies before the latest, 10, which shows that the highest is taken. The
    // boss of level 1000 is therefore entered as "3_80", and the share of the damage is reckoned
    // against the life of level 80.
    gang.numberOfWIN.insert(gang.numberOfWIN.end(), {"1_80", "2_10"});
    OpenBoss(gang, 1000, "1", Monday + 5 * DateTime::Day);
    role->attack2 = 1e12F;
    std::string summary = Fight(Monday + 10 * DateTime::Day).fightLog.log.back();
    double share = 100.0 * gang.Member("1")->dayHit / BossLife(80);
    ASSERT_GT(share, 0.01);
    EXPECT_THAT(summary, HasSubstr("占boss总血量的" + numbers::Fixed(share, 4) + "%"));
    EXPECT_THAT(gang.Snapshot()->numberOfWIN, ElementsAre("0_1", "1_80", "2_10", "3_80"));
    // A snapshot holds no older snapshot, or the record would grow with each boss.
    EXPECT_EQ(gang.Snapshot()->old, "");
}

TEST_F(GuildRules, TheRewardGoesByPlaceAndLevelOnce) {
    EXPECT_THAT(BossRewardOf(gang, *role).refusal, HasSubstr("没有可领取的奖励"));
    // Six others dealt 5 against his 1, so member 1 comes seventh. He is also one round short of
    // the 50 that a reward asks for.
    gang.gangNumberList = {Member("1", 1, 49)};
    for (int id = 2; id < 8; id++)
        gang.gangNumberList.push_back(Member(std::to_string(id), 5));
    KeepSnapshot(5);
    EXPECT_THAT(BossRewardOf(gang, *role).refusal, HasSubstr("49/50"));
    gang.Member("1")->cycleCount = 50;
    // The 50 rounds count only once they are packed. Setting the live field back to 0 afterwards
    // must not cost him the reward.
    KeepSnapshot(5);
    gang.Member("1")->cycleCount = 0; // the next boss has been opened
    role->log->gcd3 = 8;
    EXPECT_THAT(BossRewardOf(gang, *role).refusal, HasSubstr("7次"));

    role->log->gcd3 = 7;
    role->log->buylog[3] = 4;
    BossReward reward = BossRewardOf(gang, *role);
    ASSERT_EQ(reward.refusal, "");
    role->maxExp = 2;
    // Paying also clears this purchase count, and marks the boss as paid, so the same question is
    // refused next time.
    reward.Pay(*role);
    EXPECT_EQ(role->log->gx, 70'000);
    EXPECT_NEAR(role->Exp(), 14.5, 0.01);
    EXPECT_EQ(role->log->buylog[3], 0);
    EXPECT_THAT(BossRewardOf(gang, *role).refusal, HasSubstr("没有可领取的奖励"));
    for (auto [place, contribution] : {std::pair{1, 140'000}, {21, 110'000}, {100, 75'000}, {101, 70'000}})
        EXPECT_EQ((BossReward{.level = 120, .place = place}.Contribution()), contribution);
}

TEST_F(GuildRules, EachServersBossIsPaidForOnceThoughItsNumberComesAgain) {
    gang.gangNumberList = {Member("1", 1, 50)};
    // Clearing the wins makes each boss "0_5" again, so only the minute in loger and the role's
    // registeredAt can tell one from another.
    auto paid = [&](const char* minute) {
        gang.loger = {std::string(minute) + "-0_5=1"};
        gang.numberOfWIN.clear();
        KeepSnapshot(5);
        BossReward reward = BossRewardOf(gang, *role);
        if (reward.refusal.empty())
            reward.Pay(*role);
        return reward.refusal.empty();
    };
    constexpr auto Fell = "2026-01-05 10:00", FellAnew = "2026-01-07 20:15"; // after the operator went back
    role->bossWin = {"0_5", "1_5"};                                          // from older games: only the last counts
    role->registeredAt = 1000;
    EXPECT_TRUE(paid(Fell));
    role->registeredAt = 2000;
    EXPECT_TRUE(paid(Fell));
    EXPECT_TRUE(paid(FellAnew));
    EXPECT_FALSE(paid(Fell));
    role->registeredAt = 1000;
    EXPECT_FALSE(paid(Fell));
    // An old entry has no minute. Once "0_5" is the last of them, the number alone is enough to
    // refuse.
    role->bossWin = {"1_5", "0_5"};
    EXPECT_FALSE(paid(Fell));
}

TEST_F(GuildRules, TheShopGoesByTheLastBossAndTheGuildsLevel) {
    const GangGood &scrolls = GangGoods()[1], &pages = GangGoods()[5], &curry = GangGoods()[6];
    KeepSnapshot(100);
    // The live level must not count: the stock of 131 comes from the boss of level 100 that fell.
    gang.copyLV = 3000;
    gang.gangBuild.Level = 10;
    EXPECT_EQ(ShopTerms(gang).Left(curry, *role), 131);
    // Ten curries cost 12,000, but owning exactly that is not enough. With 1,012,000 the purchase
    // goes through and leaves a million.
    role->log->gx = 12'000;
    EXPECT_FALSE(ShopTerms(gang).Buy(curry, 10, *role));
    role->log->gx = 1'012'000;
    EXPECT_TRUE(ShopTerms(gang).Buy(curry, 10, *role));
    EXPECT_EQ(role->log->gx, 1'000'000);
    // After ten of 131 there are 121 left, so 122 is refused. An amount of 0 buys all that remain.
    EXPECT_FALSE(ShopTerms(gang).Buy(curry, 122, *role));
    EXPECT_TRUE(ShopTerms(gang).Buy(curry, 0, *role));
    EXPECT_EQ(bag.Count("咖喱饭"), 131);

    role->xo->vip = 5;
    EXPECT_TRUE(ShopTerms(gang).Buy(pages, 10, *role));
    EXPECT_EQ(bag.Count("天罚残页"), 1800);
    gang.gangBuild.Level = 31;
    EXPECT_EQ(ShopTerms(gang).Price(curry, 10), 5'000);

    KeepSnapshot(1);
    gang.gangBuild.Level = 45;
    role->level = 300;
    EXPECT_EQ(ShopTerms(gang).Left(scrolls, *role), 1);
    role->level = 500;
    role->abe = 121;
    EXPECT_EQ(ShopTerms(gang).Left(scrolls, *role), 11);
}

TEST_F(GuildRules, RoundsBelowZeroInTheRecordOpenNoEndlessShop) {
    const GangGood& curry = GangGoods()[6];
    // Taking even a moderate number from this would run past the lowest int and could come out as
    // a huge stock. The answer must be 0.
    gang.Member("1")->cycleCount = -2'000'000'000;
    KeepSnapshot(1000);
    role->log->buylog[curry.index] = 1;
    BossRewardOf(gang, *role).NoteRounds(*role);
    EXPECT_EQ(ShopTerms(gang).Left(curry, *role), 0);
}

TEST_F(GuildRules, PowerPaysOneDailyStepAndEachMonthlyOneOnce) {
    const PowerStep &daily = DailyPowerSteps()[0], &first = MonthlyPowerSteps()[0];
    role->mo->GWL1 = 300;
    role->mo->AGWL1 = 233;
    role->log->signCount = 6;
    RegisterGangActive_Day(*role, daily);
    EXPECT_EQ(tips.back(), "不满足领取条件");
    role->log->signCount = 7;
    RegisterGangActive_Day(*role, daily);
    // Another daily step is refused too, so the day allows one step altogether.
    RegisterGangActive_Day(*role, DailyPowerSteps()[2]);
    EXPECT_EQ(tips.back(), "已经领取过了");

    RegisterGangActive_LongDay(*role, first);
    // The value must exceed the 233 of the step; reaching it does not suffice.
    EXPECT_EQ(tips.back(), "不满足领取条件233/233");
    role->mo->AGWL1 = 9000;
    RegisterGangActive_LongDay(*role, first);
    RegisterGangActive_LongDay(*role, first);
    RegisterGangActive_LongDay(*role, MonthlyPowerSteps().back());
    EXPECT_EQ(tips.back(), "活动已经过期");
    // One daily and one monthly step make up this sum. A repeated payment of either would show
    // here.
    EXPECT_EQ(bag.Count("蛋炒饭"), 100 + 288);
    EXPECT_EQ(role->mo->GActive, "+233");
}
