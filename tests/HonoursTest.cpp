/*
 * Takes a grown role through what it can buy or earn for its honour, and checks what is paid, what
 * is told and what the role gains. A test sets counters and materials by hand, makes the calls
 * that a press would make, and reads the outcome from role, bag and tips. An Ask call that is not
 * refused carries the deal through at once here, so its result can be read on the next line. The
 * role lives through a whole test, so loops reset the fields they depend on.
 */
#include "engine/Strings.h"
#include "progression/Frames.h"
#include "progression/Infusions.h"
#include "progression/MaterialSlots.h"
#include "progression/NobleRanks.h"
#include "progression/Titles.h"
#include "tests/Growth.h"

// Tests of what the outer city sells and awards (ranks, frames, slots and infusions), and of the titles.

using nobility::Track;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {
using Honours = Growth;
}

TEST_F(Honours, GoldIsInvestedInWholeJing) {
    struct Case {
        double gold;
        int before, after;
        double kept;
        int rank;
    };
    // One jing is 1e16 gold: 3.7e16 pays for 3, so 997 becomes 1000 and 0.7e16 is kept. Exactly
    // 1000 is still rank 0, and 1001 is rank 1. The last case would bring 2^40 jing, more than an
    // int holds, so the counter stops at the largest int and no gold is left.
    for (Case c : {Case{3.7e16, 997, 1000, 0.7e16, 0}, Case{1.5e16, 1000, 1001, 0.5e16, 1},
                   Case{9.9999999e16, 0, 9, 0.9999999e16, 0}, Case{0.99e16, 0, 0, 0.99e16, 0},
                   Case{1e16 * 0x1p40, 5, std::numeric_limits<int>::max(), 0, 11}}) {
        role->SetGold(c.gold);
        role->xo->AllGold = c.before;
        role->xo->goldIndex = 0;
        nobility::AskToInvest(*role, Track::Gold);
        EXPECT_EQ(role->xo->AllGold, c.after);
        EXPECT_DOUBLE_EQ(role->Gold(), c.kept);
        EXPECT_EQ(role->xo->goldIndex, c.rank);
    }
}

TEST_F(Honours, IngotsAreInvestedWithTheNotesThatAreThereAtTheConfirmation) {
    role->SetyB(5e7);
    // These notes are worth 49,990,000. With the 50,000,000 held directly that is 10,000 short of
    // the least sum, 1亿 or 1e8.
    Hold("10000元宝", 4999);
    nobility::AskToInvest(*role, Track::Ingots);
    EXPECT_THAT(tips.back(), HasSubstr("最少需要投入1亿元宝"));

    // The notes change between question and confirmation: 60,000,000 in notes and 50,000,000 held
    // directly make the 1.1e8 expected below.
    Hold("10000元宝", 6000);
    nobility::Invest(*role, Track::Ingots);
    EXPECT_EQ(role->xo->AllYB, 1.1e8f);
    EXPECT_EQ(role->yB() + bag.Count("10000元宝"), 0);
}

TEST_F(Honours, ARankNeedsMoreThanItsThresholdAndItsBarStartsEmpty) {
    for (auto [coins, rank] : {std::pair{1e6, 0}, {0.995e8, 2}}) {
        role->Setkkb(coins);
        nobility::AskToInvest(*role, Track::MagicCoins);
        EXPECT_EQ(role->xo->mbIndex, rank);
    }
    EXPECT_EQ(nobility::ProgressOf(*role, Track::MagicCoins).made, 0);
    EXPECT_EQ(nobility::ProgressOf(*role, Track::MagicCoins).span, 1e10);

    // At rank 3 the bar counts from 16,000, so a total of 20,000 shows as 4000 of 50,000.
    role->xo->AllGold = 20'000;
    role->xo->goldIndex = 3;
    EXPECT_EQ(nobility::ProgressOf(*role, Track::Gold).made, 4000);
    EXPECT_EQ(nobility::ProgressOf(*role, Track::Gold).span, 50'000);
}

TEST_F(Honours, FramesUnlockByTheirCountersAndAreWornAtTheNextPress) {
    role->CalculateBaseAttribute();
    float before = role->allPoint;
    role->level = 300;
    role->SetVip(5);
    role->ce = 5.2e10;
    for (int id = frames::FirstId; id < frames::FirstId + frames::Count; id++)
        frames::Offer(*role, id);
    EXPECT_THAT(role->log->sidelist, ElementsAre(800041, 800042, 800051, 800052, 800056, 800057));
    EXPECT_EQ(role->iconside, 0);
    EXPECT_THAT(frames::ConditionOf(*role, 800053), testing::EndsWith("达到520.0亿/2500亿"));
    // allhit is already counted in 亿, unlike ce, where 5.2e10 reads as 520.0亿.
    role->allhit = 12;
    EXPECT_THAT(frames::ConditionOf(*role, 800036), testing::EndsWith("达到12亿/10000亿"));

    role->CalculateBaseAttribute();
    EXPECT_EQ(role->allPoint - before, 60'000);
    // 800052 is on the list by now, so this offer wears it without asking for its condition again.
    frames::Offer(*role, 800052);
    EXPECT_EQ(role->iconside, 800052) << "although the power has fallen";
}

TEST_F(Honours, TitlesFollowTheHallOfFame) {
    role->id = "A1";
    role->titles = {9, 11, 9, 16, 7};
    // An entry reads title-id-name, with + between entries. The id must match as a whole, or A1
    // would also win the title of A12. The seven lines are the default, two titles from the hall
    // and one each for 9, 11, 16 and 7; the second 9 is dropped from the role's own list too.
    EXPECT_THAT(ListTitles(*role, " 剑神-A1-甲+刀圣-A12-乙+枪王-A1-甲"),
                ElementsAre("<color=grey>无名的旅人</color>", "<color=#ee0099>剑神</color>",
                            "<color=#ee0099>枪王</color>", "<color=orange>黄昏讨伐者</color>",
                            "<color=#ee0099>枪王</color>", "", ""));
    EXPECT_THAT(role->titles, ElementsAre(9, 11, 16, 7));

    role->titles.clear();
    // Twenty separators make this the twenty-first entry, which no longer counts, so the default
    // title stands alone.
    EXPECT_EQ(ListTitles(*role, std::string(20, '+') + "第二十一-A1-甲").size(), 1u);
}

TEST_F(Honours, ASlotAsksForOneMoreThanItCosts) {
    Hold("燚焱炎火", 1000);
    slots::AskToBuy(*role, slots::WarSouls, 0);
    EXPECT_THAT(tips.back(), HasSubstr("材料不足，可在仙界副本或者仙界商店获取"));

    // The fifty slots cost 356,250 together. The one piece more is needed for the last purchase
    // and is then left over.
    Hold("燚焱炎火", 356'251);
    for (int slot = 0; slot < 50; slot++)
        slots::AskToBuy(*role, slots::WarSouls, slot);
    EXPECT_EQ(bag.Count("燚焱炎火"), 1);
    EXPECT_EQ(slots::Summary(*role, slots::WarSouls), "当前武魂总加成：防御+250%，生命+250%，攻击+250%");
}

TEST_F(Honours, TheLastSlotOfEachTrackIsPaidOnce) {
    for (auto [track, price, told] : {std::tuple{&slots::Attire, 27'670, "恭喜你开启了第210个圣装"},
                                      {&slots::Relics, 10'950, "恭喜你开启了第210个圣器"},
                                      {&slots::PetAssists, 8'044, "恭喜你拥有了第35个宠物助战"}}) {
        Hold(track->material, 100'000);
        for (int press = 0; press < 2; press++)
            slots::Buy(*role, *track, slots::Count(*role, *track) - 1);
        EXPECT_EQ(bag.Count(track->material), 100'000 - price);
        EXPECT_EQ(tips.back(), told);
        EXPECT_GT((*role.*track->factor)(), 1);
    }
}

TEST_F(Honours, RelicsSayWhatTheyTrulyAdd) {
    role->xo->sqqh = 176;
    role->CalculateBaseAttribute();
    // Measured with sqqh already set, so the ratios below show what ajms alone changes.
    float plain = role->attack2;
    for (auto [arts, factor, told] : {std::tuple{1, 1.0, "攻击+0%"}, {10, 1.8136, "攻击+18%变为+81.36%"}}) {
        role->mo->ajms = arts;
        role->CalculateBaseAttribute();
        EXPECT_NEAR(role->attack2 / plain, factor, 1e-4);
        EXPECT_TRUE(Contains(slots::EffectLabel(*role, slots::Relics), told)) << arts;
    }
}

TEST_F(Honours, StrengtheningGetsDearerByHundreds) {
    // The prices fit 20,000 for each hundred levels begun: level 100 counts as one hundred, 101 as
    // two, 250 as three. Unlike with the slots, holding the exact price is enough.
    for (auto [level, price] : {std::pair{100, 20'000}, {101, 40'000}, {250, 60'000}}) {
        role->xo->szqh = level;
        Hold("圣装碎片", price - 1);
        slots::Strengthen(*role, slots::Attire);
        EXPECT_EQ(role->xo->szqh, level);
        Hold("圣装碎片", price);
        slots::Strengthen(*role, slots::Attire);
        EXPECT_EQ(role->xo->szqh, level + 1);
        EXPECT_EQ(bag.Count("圣装碎片"), 0);
    }
}

TEST_F(Honours, AnInfusionNeedsEightPiecesAndMoreStonesThanItCosts) {
    WearEight("乾坤の剑", 1549);
    role->SetLingShi(1193);
    infusions::AskToInfuse(*role, 5);
    EXPECT_THAT(tips.back(), testing::StartsWith("仙帝神装需要集齐<color=red>8/8"));
    role->SetLingShi(239'970);
    role->equipmentlist[7]->level = 298;
    infusions::AskToInfuse(*role, 0);
    EXPECT_EQ(role->GetSzZhuling(), 0);

    role->equipmentlist[7]->level = 1549;
    for (int tier = 0; tier < infusions::Tiers; tier++)
        infusions::AskToInfuse(*role, tier);
    // The tiers cost 239,969 stones together, so the refusals above have taken none.
    EXPECT_EQ(role->LingShi(), 1);
    EXPECT_NEAR(role->GetSzZhuling(), 0.78, 1e-5);
    EXPECT_EQ(infusions::NameOf(25), "乾坤");
}
