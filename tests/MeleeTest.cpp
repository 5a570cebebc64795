/*
 * Checks the weekly contest of three factions: how bouts are fought and scored, which faction a
 * newcomer joins, and what bets, claims and worship pay. The plain tests build a melee from bare
 * powers and hold it at once. Those on the fixture take one role through betting, the contest and
 * the claim, passing the day as an argument, so both the day and the order of the calls decide
 * what is paid.
 */
#include "guild/Melee.h"
#include "guild/MeleeContest.h"
#include "tests/Rules.h"
#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;
using Powers = std::vector<float>;

// Friday takes bets, Saturday is the fight day that refuses bets and claims, and Sunday pays.
const DateTime Friday(2026, 1, 9, 10), Saturday(2026, 1, 10, 10), Sunday(2026, 1, 11, 10);

// A melee that roles of these powers have entered, by faction. Their ids count from 1, through all factions.
ZhaTianBang MeleeOf(const std::array<Powers, 3>& powers) {
    ZhaTianBang melee;
    // The count runs on across the factions: {1, 9}, {5}, {5} gives ids 1 and 2, then 3, then 4.
    // The nick is the same text, so the log of a fight names entrants by id.
    int id = 0;
    for (std::size_t i = 0; i < powers.size(); i++)
        for (float power : powers[i]) {
            SanGuoPerson& entrant = (melee.*Factions[i].members).numberlist.emplace_back();
            entrant.id = entrant.nick = std::to_string(++id);
            entrant.ce = power;
        }
    return melee;
}

// The factions by place, with the scores of their entrants: "炸天帮 4 | 唐门 1 | 云岚宗 1".
std::string Scores(const ZhaTianBang& melee) {
    std::string scores;
    for (std::size_t place = 0; place < 3; place++) {
        scores += (place > 0 ? " | " : "") + melee.Places()[place];
        // A place without entrants still shows its name, as 唐门 does in "云岚宗 0 | 唐门 | 炸天帮".
        for (const SanGuoPerson& entrant : *melee.Placed()[place])
            scores += " " + std::to_string(entrant.score);
    }
    return scores;
}

class MeleeWeek : public Rules {
protected:
    MeleeWeek() {
        int place = 0;
        for (const char* item : {"牛排", "青椒肉丝", "龙纹黑金"})
            PutItem(++place, item);
        Load();
        // Id 1 is the entrant of power 300 in 炸天帮, so the role stands on the side that will win.
        role->id = "1";
        role->level = 300;
        role->SetLingShi(5000);
    }

    ZhaTianBang melee = MeleeOf({Powers{300}, {200}, {100}});
};

}

// In the first row two bouts leave the winner with 4 points and each loser with 1. A sole entrant
// wins without a bout and keeps a score of 0.
TEST(Melee, PowerAloneDecidesTheContest) {
    struct Case {
        std::array<Powers, 3> powers;
        const char* scores;
        int bouts;
    };
    for (const auto& [powers, scores, bouts] : {
             Case{{Powers{300}, {200}, {100}}, "炸天帮 4 | 唐门 1 | 云岚宗 1", 2},
             Case{{Powers{5}, {5}, {5}}, "唐门 2 | 云岚宗 1 | 炸天帮 1", 2},
             Case{{Powers{}, {7}, {}}, "云岚宗 0 | 唐门 | 炸天帮", 0},
             Case{{Powers{}, {}, {7}}, "唐门 0 | 云岚宗 | 炸天帮", 0},
             Case{{Powers{9}, {}, {7, 1}}, "炸天帮 4 | 唐门 1 1 | 云岚宗", 2},
             // The strong one retires in the very bout that would end 唐门, so the last entrant of 唐门 fights again.
             Case{{Powers{9}, Powers(6, 1), Powers(5, 1)}, "唐门 1 1 1 1 3 | 云岚宗 1 1 1 1 1 1 | 炸天帮 20", 11},
         }) {
        ZhaTianBang melee = MeleeOf(powers);
        ASSERT_TRUE(HoldContest(melee));
        EXPECT_EQ(Scores(melee), scores);
        // The round ends one past the last bout, so a contest without bouts leaves it at 1.
        EXPECT_EQ(melee.round, bouts + 1);
        // Nobody counts as entered after the contest, although the places still list the fighters.
        // A second contest is therefore refused, and num stays at 0.
        EXPECT_EQ(melee.CountEntrants(), 0);
        EXPECT_FALSE(HoldContest(melee));
        EXPECT_EQ(melee.num, 0);
    }
    // An empty melee holds no contest, so num keeps the -1 it has before the first one.
    ZhaTianBang nobody;
    EXPECT_FALSE(HoldContest(nobody));
    EXPECT_EQ(nobody.num, -1);
}

TEST(Melee, AFactionFightsInTheOrderThatTheServerSets) {
    ZhaTianBang melee = MeleeOf({Powers{1, 9}, {5}, {5}});
    // Ids 1 and 2 have the powers 1 and 9. Sorted downwards, 2 goes first and beats 3.
    melee.zha.sortType = "ce_down";
    HoldContest(melee);
    EXPECT_EQ(melee.pk.substr(0, melee.pk.find('\n')), "第1回合：2战胜了3");
}

TEST_F(MeleeWeek, FromTheFourthOnAnEntrantJoinsTheWeakestFaction) {
    role->id = "4";
    role->ce2 = 1e24f;
    // 唐门 is weakest with 100 against 300 and 200. The 1.5e21 it gains, less than the role's own
    // 1e24, leaves 云岚宗 with its 200 as the next weakest.
    EXPECT_STREQ(EnterMelee(melee, *role, 1).name, "唐门");
    EXPECT_FLOAT_EQ(melee.tang.numberlist.back().ce, 1.5e21f);
    EXPECT_STREQ(EnterMelee(melee, *role, 1).name, "云岚宗");
}

TEST_F(MeleeWeek, TheClaimPaysPlaceAndBetOnce) {
    // Neither bet is taken: one falls on the fight day, the other exceeds the 5000 the role owns.
    PlaceBet(melee, *role, Saturday, "炸天帮", 5000);
    PlaceBet(melee, *role, Friday, "炸天帮", 8000);
    EXPECT_EQ(role->LingShi(), 5000);
    // The faction is recognised within its colour tags.
    PlaceBet(melee, *role, Friday, "<color=#FF0000>炸天帮</color>", 5000);
    EXPECT_EQ(role->LingShi(), 0);
    HoldContest(melee);
    ClaimReward(melee, *role, Saturday);
    EXPECT_EQ(tips.back(), ClosedOnFightDay);
    ClaimReward(melee, *role, Sunday);
    ClaimReward(melee, *role, Sunday);
    EXPECT_EQ(tips.back(), "已经领取过奖励");
    EXPECT_EQ(bag.Count("牛排"), 720);
    EXPECT_EQ(bag.Count("青椒肉丝"), 720);
    EXPECT_EQ(bag.Count("龙纹黑金"), 14);
    // The stake of 5000 comes back doubled.
    EXPECT_EQ(role->LingShi(), 10'000);
    EXPECT_EQ(role->xo->sanguoYa, 0);
}

TEST_F(MeleeWeek, NobodyBetsOnAWinnerWhoIsKnown) {
    HoldContest(melee);
    PlaceBet(melee, *role, Sunday, "炸天帮", 5000);
    EXPECT_THAT(tips.back(), HasSubstr("请先领取"));
    EXPECT_EQ(role->xo->sanguoYa, 0);
}

TEST_F(MeleeWeek, AClaimThatPaysNothingIsNotRecorded) {
    role->id = "2";
    PlaceBet(melee, *role, Friday, "云岚宗", 1000);
    HoldContest(melee);
    // With a score of 31 the claim pays nothing and the reward must go on waiting; with 20 the
    // same claim goes through.
    melee.third[0].score = 31;
    ClaimReward(melee, *role, Sunday);
    EXPECT_TRUE(HasReward(melee, *role));
    melee.third[0].score = 20;
    ClaimReward(melee, *role, Sunday);
    EXPECT_THAT(tips.back(), HasSubstr("损失1000灵石"));
    EXPECT_EQ(bag.Count("牛排"), 480);
    EXPECT_EQ(role->LingShi(), 4000);
}

TEST_F(MeleeWeek, EachServersMeleeIsPaidForOnceThoughItsNumberComesAgain) {
    // Holds a fresh melee and tells whether it had a reward waiting. The tip after the claim must
    // agree with that answer.
    auto paid = [&](float power) {
        ZhaTianBang held = MeleeOf({Powers{power}, {200}, {100}});
        HoldContest(held);
        bool waits = HasReward(held, *role);
        ClaimReward(held, *role, Sunday);
        EXPECT_EQ(tips.back() != "已经领取过奖励", waits);
        return waits;
    };
    role->xo->sgReward = {"第1届炸天帮", "第2届炸天帮"}; // from older games: only the last counts
    EXPECT_TRUE(paid(300));
    EXPECT_FALSE(paid(300));
    EXPECT_TRUE(paid(310)) << "held anew after the operator went back";
    EXPECT_FALSE(paid(300));
    // Another time of registration makes the same result payable again.
    role->registeredAt = 2000;
    EXPECT_TRUE(paid(300));
    role->xo->sgReward = {"第1届炸天帮"};
    EXPECT_FALSE(paid(300));
}

TEST_F(MeleeWeek, TheWinnerIsWorshippedOnceAWeek) {
    Worship(melee, *role, Friday);
    HoldContest(melee);
    for (DateTime day : {Saturday, Sunday, Sunday})
        Worship(melee, *role, day);
    // Four calls, the first before there is a winner, bring a single gift.
    EXPECT_EQ(bag.Count("龙纹黑金"), 20);
    EXPECT_EQ(role->kkb(), 500);
}
