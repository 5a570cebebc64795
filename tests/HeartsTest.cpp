/*
 * Checks how a role's hearts, skills and meridians grow: what a level costs, what it changes
 * elsewhere and what the player is told. The tests call the rules directly on the role from Growth
 * and then read the role, the bag, the collected tips and the count of saves. One press may raise
 * many levels, so several tests look at where such a batch stops, and that it reports and saves
 * once rather than per level.
 */
#include "progression/Hearts.h"
#include "progression/MeridianSteps.h"
#include "progression/Skills.h"
#include "tests/Growth.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {
// A role at the level cap, where experience stays what it is.
struct Hearts : Growth {
    Hearts() {
        SetLevelAndStage(59, 0);
        role->SetExp(1e8);
        role->SetGold(1e8);
    }
    // A reference into the role, so a test sees what Raise changes without fetching the heart
    // again.
    Heart& first = role->heart1;
};
using SkillChoice = Hearts;
using MeridianTiers = Growth;
}

TEST_F(Hearts, TenLevelsPayTheirRowsAndLiftTheSkillsInTheSlots) {
    // The slot holds a copy of its own and not the heart's skill, so raising the heart has to lift
    // both.
    role->skill[3] = std::make_shared<Skill>(first.skill1);
    double rows = 0;
    // Going from level n to n + 1 is paid by row n + 2, so the ten levels from 0 use rows 2 to 11.
    // In these rows the same amount is due in gold and in experience.
    for (int row = 2; row <= 11; row++)
        rows += LoadConfig::instance->Level(row)->book789gold;

    hearts::Raise(*role, first, 10);

    EXPECT_EQ(first.CurrentLevel(), 10);
    EXPECT_EQ(rows, 4'964'900);
    EXPECT_EQ(role->Gold(), 1e8 - rows);
    EXPECT_EQ(role->Exp(), 1e8 - rows);
    for (const Skill* skill : first.Skills())
        EXPECT_EQ(skill->Level(), 2);
    EXPECT_EQ(role->skill[3]->Level(), 2);
    EXPECT_THAT(tips, ElementsAre("天机卷已经提升至10级"));
    EXPECT_EQ(saves, 1);
}

TEST_F(Hearts, ThePriceToldForManyLevelsEndsAtTheHighest) {
    EXPECT_EQ(hearts::CostOfLevels(first, 10).gold, 4'964'900);
    // Asking for 100 levels must stop at the tenth and so give the same price. The heart stays at
    // 0, since telling the price may not raise it.
    first.maxLevel = 10;
    EXPECT_EQ(hearts::CostOfLevels(first, 100).gold, 4'964'900);
    EXPECT_EQ(first.CurrentLevel(), 0);
}

TEST_F(Hearts, HighLevelsPayTheLastRowTimesAFactor) {
    first.maxLevel = 8192;
    float row = LoadConfig::instance->Level(1026)->book789;
    // Beyond 1024 the last row, 1026, is multiplied by 1 + 0.005 for each further level: 4096
    // gives 1 + 0.005 × 3072 = 16.36. Above 4096 a further 3.84 comes in: 16.365 × 3.84 = 62.8416.
    for (auto [level, factor] : {std::pair{1024, 1.0}, {1025, 1.005}, {4096, 16.36}, {4097, 62.8416}}) {
        first.SetCurrentLevel(static_cast<float>(level));
        EXPECT_NEAR(hearts::GetHeartExp(first)->exp / row, factor, 1e-4) << level;
    }
    // This heart has a gold column of its own in the same row.
    role->heart9.SetCurrentLevel(1024);
    EXPECT_EQ(hearts::GetHeartExp(role->heart9)->gold, LoadConfig::instance->Level(1026)->book9gold);
}

TEST_F(Hearts, APressThatRaisesNothingSaysWhy) {
    struct Case {
        int heart;
        float level, maxLevel;
        double exp, gold;
        const char* told;
    };
    // With neither gold nor experience the gold is named, so it is checked first. In the last case
    // both are plentiful and the heart is below its highest level; what stops it is the role's
    // level, 59 here against the 350 required.
    for (auto [index, level, maxLevel, exp, gold, told] :
         {Case{1, 5, 4096, 0, 0, "金币不足"}, Case{1, 5, 4096, 0, 1e8, "经验不足"},
          Case{1, 4096, 4096, 1e20, 1e20, "已经是最高等级"}, Case{8, 4097, 8192, 1e20, 1e20, "需要达到350"}}) {
        Heart& heart = role->HeartAt(index);
        heart.SetCurrentLevel(level);
        heart.maxLevel = maxLevel;
        role->SetExp(exp);
        role->SetGold(gold);
        tips.clear();
        hearts::Raise(*role, heart, 100);
        EXPECT_THAT(tips, ElementsAre(HasSubstr(told)));
        EXPECT_EQ(heart.CurrentLevel(), level);
        EXPECT_EQ(role->Gold(), gold);
    }
}

TEST_F(Hearts, ScrollsAreUsedFirstUnlessLocked) {
    Hold("心法直升卷", 3);
    // A locked item must not be spent, so this level has to be paid for in the usual way.
    bag.FindItem("心法直升卷")->lockItem = true;
    hearts::Raise(*role, first, 1);
    EXPECT_EQ(bag.Count("心法直升卷"), 3);

    bag.FindItem("心法直升卷")->lockItem = false;
    // Without gold only the scrolls can pay. Three of them carry the heart from 187 to 190, and
    // the rest of the hundred is dropped.
    role->SetGold(0);
    first.SetCurrentLevel(187);
    hearts::Raise(*role, first, 100);
    EXPECT_EQ(first.CurrentLevel(), 190);
    EXPECT_EQ(bag.Count("心法直升卷"), 0);
    // A skill gains a level for each ten of the heart: 1 + 190 / 10 = 20. The fourth skill lags
    // one behind.
    EXPECT_EQ(first.skill3.Level(), 20);
    EXPECT_EQ(first.skill4.Level(), 19) << "乾坤一掷";
}

TEST_F(Hearts, ABatchThatLiftsTheRoleSaysSoAndSavesOnce) {
    SetLevelAndStage(55, 0);
    // Enough experience for the batch to carry the role through several levels, from 55 to 59, on
    // the way.
    role->SetExp(90.0 * LoadConfig::instance->Level(56)->level);
    hearts::Raise(*role, first, 10);
    EXPECT_EQ(role->level, 59);
    EXPECT_THAT(tips, ElementsAre("天机卷已经提升至10级", HasSubstr("59级")));
    EXPECT_EQ(saves, 1);
}

TEST_F(Hearts, ABatchStopsBeforeALevelWhoseGiftsWouldBeLost) {
    SetLevelAndStage(55, 0);
    role->SetExp(90.0 * LoadConfig::instance->Level(56)->level);
    // The bag's limit is set to what it already holds, so no gift finds a place.
    role->log->maxItemBagCount = static_cast<float>(bag.itemList.size());
    hearts::Raise(*role, first, 10);
    EXPECT_EQ(role->level, 56);
    EXPECT_EQ(first.CurrentLevel(), 1);
    EXPECT_THAT(tips.back(), HasSubstr("背包空间不足"));
}

TEST_F(SkillChoice, ASectIsOfferedItsOwnThreeEntries) {
    // All entries are learnt but number 10, which belongs to the role's own sect. It is still
    // offered, as the 11 in the one-based list shows, but choosing it is refused.
    for (int entry = 0; entry < 36; entry++)
        skills::Entry(*role, entry).use = entry != 10;
    role->art = Art::ShaoLin;
    std::vector<int> own;
    int dead = 0;
    for (int entry = 0; entry < 36; entry++) {
        dead += !skills::IsOffered(*role, entry);
        if (auto sect = skills::SectOf(entry)) {
            EXPECT_EQ(static_cast<int>(*sect), skills::Entry(*role, entry).targetCount) << "the skill table disagrees";
            if (skills::IsOffered(*role, entry))
                own.push_back(entry + 1);
        }
    }
    EXPECT_THAT(own, ElementsAre(5, 11, 17));
    // So 21 of the 36 entries are offered, three of which are the sect's own.
    EXPECT_EQ(dead, 15);
    EXPECT_FALSE(skills::SelectSkill(*role, 0, skills::Entry(*role, 10)));
    EXPECT_THAT(tips, ElementsAre("你还没有学会这个技能"));
}

TEST_F(SkillChoice, WhatMayGoIntoAnActiveSlot) {
    role->art = Art::TianShan;
    role->skill = {std::make_shared<Skill>(first.skill1), std::make_shared<Skill>(first.skill4),
                   std::make_shared<Skill>(role->heart8.skill1)};
    Skill better = role->heart8.skill1;
    better.nickName = "真·天罚";
    // Being in a slot already does not rule a skill out, as the first case shows. The renamed copy
    // is refused while the skill it was copied from is equipped.
    for (auto [skill, may] : {std::pair{&first.skill1, true},
                              {&role->heart2.skill3, true},
                              {&first.skill4, false},
                              {&better, false},
                              {&first.skill3, false},
                              {&role->heart2.skill1, false},
                              {&role->heart5.skill2, false}})
        EXPECT_EQ(skills::MayEquip(*role, *skill), may) << skill->nickName;
}

TEST_F(SkillChoice, TheSecondRowHoldsOneOfAKind) {
    auto equip = [&](int slot, const char* name) {
        Skill skill;
        skill.nickName = name;
        return skills::SelectExtraSkill(*role, slot, skill);
    };
    // The same name is refused even for the slot that holds it, and a variant of the kind is
    // refused for another slot. The basic skill is exempt and may fill two slots. The tips must
    // come in the order of the two refusals.
    EXPECT_TRUE(equip(4, "仙法·天罚"));
    EXPECT_FALSE(equip(4, "仙法·天罚"));
    EXPECT_FALSE(equip(0, "仙法·真天罚"));
    EXPECT_TRUE(equip(0, "基本剑术") && equip(1, "基本剑术"));
    EXPECT_THAT(tips, ElementsAre("不能装备相同的技能", "不能装备同类型的技能"));
}

TEST_F(MeridianTiers, ATierTakesFortyFourPaidPressesAndOneMore) {
    Hold("阴阳玄龙丹", 1030);
    // The 44 presses use 1,029 herbs, which does not divide evenly, so they do not all cost the
    // same. Each adds 0.015: 44 × 0.015 = 0.66. The press after them breaks through without taking
    // a herb.
    for (int press = 0; press < 44; press++)
        meridians::Advance(*role);
    EXPECT_EQ(bag.Count("阴阳玄龙丹"), 1);
    EXPECT_NEAR(role->Originpoint(), 0.66, 1e-5);
    EXPECT_EQ(role->mo->jinmai, 0);

    meridians::Advance(*role);
    EXPECT_EQ(tips.back(), "突破成功，当前筋脉已经达到第1阶段");
    EXPECT_EQ(role->Progress(), 0);
    EXPECT_EQ(meridians::HerbOf(*role), "落葵");
    EXPECT_EQ(bag.Count("阴阳玄龙丹"), 1);
}

// From the second tier on, the shops sell 1,029 of a tier's herb, and not one more.
TEST_F(MeridianTiers, AProgressBetweenTwoStepsNeverCostsMoreThanTheTier) {
    // Progress is counted in herbs, so the 5 already given must come off the price. If a press
    // charged its full step from here, the remaining 1,024 would not reach the next tier.
    role->SetProgress(5);
    Hold("阴阳玄龙丹", 1029 - 5);
    for (int press = 0; press < 45; press++)
        meridians::Advance(*role);
    EXPECT_EQ(role->mo->jinmai, 1);
}

TEST_F(MeridianTiers, AMissingHerbNamesItsShopAndTheLastTierEndsIt) {
    for (auto [tier, shop] : {std::pair{0, "商城》材料"}, {5, "只能在战功商店"}, {6, "商城》仙坊"}}) {
        role->mo->jinmai = tier;
        meridians::Advance(*role);
        EXPECT_THAT(tips.back(), HasSubstr(shop));
    }
    // Tier 10 is the last. A press there must neither take herbs nor add progress, although the
    // bag holds enough.
    role->mo->jinmai = 10;
    Hold("阴阳玄龙丹", 100);
    meridians::Advance(*role);
    EXPECT_EQ(bag.Count("阴阳玄龙丹"), 100);
    EXPECT_EQ(role->Progress(), 0);
}
