/*
 * Checks how configuration tables turn into monsters, items and skills. A test puts rows into a
 * table, calls Load, and asks LoadConfig or GetItem for the result. The cases cover broken and
 * duplicate rows, copies of catalogue items, refreshing an old item, and a role's skills being
 * loaded again over what was learned. Rows have to be in place before Load runs.
 */
#include "Rules.h"
#include "engine/Log.h"

namespace {

class LoadConfigTest : public Rules {
protected:
    // insert leaves existing keys alone, so the columns a test passes in win over these defaults.
    std::string Monster(const std::string& id, Columns more = {}) {
        more.insert(
            {{1, id}, {2, "野狼"}, {5, "1"}, {8, "1800"}, {10, "6000"}, {11, "7"}, {34, "5"}, {36, "6001394*20000"}});
        return Row(38, more);
    }
    static inline const std::string Monsters = "Config/MonsterTable";
};

}

TEST_F(LoadConfigTest, BuildsAMonsterFromItsRow) {
    // 4.95 in column 5 makes a boss and 4.9 below does not. The doubled ^ in column 36 yields an
    // empty drop, which is kept.
    PutRow(Monsters, 3, Monster("1", {{5, "4.95"}, {29, "3"}, {33, "1"}, {36, "a*1^^b*2"}, {37, "撕咬"}}));
    PutRow(Monsters, 4, Monster("2", {{5, "4.9"}, {33, "7"}}));
    Load();

    auto first = LoadConfig::instance->GetMonster("1");
    ASSERT_TRUE(first);
    EXPECT_TRUE(first->boss);
    EXPECT_EQ(first->art, Art::ShaoLin);
    EXPECT_EQ(first->hp, 6000);
    EXPECT_EQ(first->Gold(), 3);
    EXPECT_EQ(first->critTime, 1.5f);
    EXPECT_EQ(first->skill, "撕咬");
    EXPECT_EQ(first->droplist, (std::vector<std::string>{"a*1", "", "b*2"}));
    auto second = LoadConfig::instance->GetMonster("2");
    EXPECT_FALSE(second->boss);
    EXPECT_EQ(second->art, Art::NONE);
    // Lookup goes by the id in column 1, not by the row: row 3 holds monster "1".
    EXPECT_FALSE(LoadConfig::instance->GetMonster("3"));
}

TEST_F(LoadConfigTest, LeavesABrokenRowOutAndKeepsTheOthers) {
    PutRow(Monsters, 3, Row(29, {{1, "short"}}));
    PutRow(Monsters, 4, Monster("text", {{8, "many"}}));
    PutRow(Monsters, 5, Monster("twice"));
    PutRow(Monsters, 6, Monster("twice", {{2, "other"}}));
    PutRow(Monsters, 7, Monster("good"));
    Load();
    EXPECT_FALSE(LoadConfig::instance->GetMonster("short"));
    EXPECT_FALSE(LoadConfig::instance->GetMonster("text"));
    // The first row with an id wins, and the later one is reported.
    EXPECT_EQ(LoadConfig::instance->GetMonster("twice")->nickName, "野狼");
    EXPECT_TRUE(LoadConfig::instance->GetMonster("good"));
    // One error each for the short row, the text in a number column and the repeated id.
    EXPECT_EQ(Log::TakeErrors().size(), 3U);
}

TEST_F(LoadConfigTest, HandsOutCatalogueItemsAsCopies) {
    PutItem(1, "面包", {{9, "1"}});
    PutItem(2, "面包", {{4, "7"}});
    PutItem(3, "五级金晶石", {{5, "攻击ef1，防御ef2"}, {14, "3"}, {18, "2"}, {19, "100"}, {20, "10"}});
    Load();

    // Spaces around the name are ignored, and of two items with one name the first is found.
    auto bread = GetItem(" 面包 ", ByName);
    ASSERT_TRUE(bread);
    EXPECT_EQ(bread->id, "1");
    EXPECT_TRUE(bread->use);
    bread->SetCount(9);
    // Still 1 although bread was set to 9, since GetItem hands out a copy.
    EXPECT_EQ(GetItem("1", ById)->Count(), 1);
    EXPECT_FALSE(GetItem("面包", ById));

    auto gem = GetItem("3", ById);
    EXPECT_EQ(gem->hole1, 100.7235f);
    // ef1 and ef2 in the text are replaced by columns 19 and 20.
    EXPECT_EQ(gem->introduce, "攻击100，防御10");
}

TEST_F(LoadConfigTest, AnItemInABagTakesOverWhatTheCatalogueSaysToday) {
    PutItem(1, "馒头", {{11, "50"}});
    Load();
    Item old;
    old.id = "1";
    old.nickName = "面包";
    old.SetCount(3);
    // The id finds the catalogue entry. Name and price are overwritten, while the count belongs to
    // the bag and stays.
    old.SynChronization();
    EXPECT_EQ(old.nickName, "馒头");
    EXPECT_EQ(old.YBprice(), 50);
    EXPECT_EQ(old.Count(), 3);
    old.id = "gone";
    // An id without a catalogue entry leaves the item as it was.
    old.SynChronization();
    EXPECT_EQ(old.nickName, "馒头");
}

TEST_F(LoadConfigTest, AStackIsUsedUpInParts) {
    Item stack;
    // 9 million can be used whole, but 10 million only up to 8 million, and 3 billion, too large
    // for a 32-bit int, up to 1 billion.
    for (auto [count, most] : {std::pair{9e6, 9000000}, {1e7, 8000000}, {3e9, 1000000000}}) {
        stack.SetCount(count);
        EXPECT_EQ(LimitCount(stack), most);
    }
}

class SkillTable : public LoadConfigTest {
protected:
    SkillTable() {
        // Nine hearts with four skills each take 36 rows, 2 to 37. Heart n starts at row 4n - 2,
        // so heart 9 has id h34 and its fourth skill is 技37.
        for (int row = 2; row < 38; row++)
            PutRow("Config/Skill", row,
                   Row(11, {{1, "h" + std::to_string(row)},
                            {2, "心法"},
                            {4, "10"},
                            {7, "技" + std::to_string(row)},
                            {8, "说明"}}));
        Load();
    }
};

TEST_F(SkillTable, ANewRoleHasUnlearnedHeartsAtLevelZero) {
    LoadConfig::instance->LoadSkill(*role, true);
    EXPECT_EQ(role->heart1.CurrentLevel(), 0);
    EXPECT_EQ(role->heart9.id, "h34");
    EXPECT_EQ(role->heart9.skill4.nickName, "技37");
    EXPECT_EQ(role->heart9.skill4.heartIndex, 9);
    EXPECT_FALSE(role->heart9.use);
}

TEST_F(SkillTable, WhatWasLearnedSurvivesARestart) {
    LoadConfig::instance->LoadSkill(*role, true);
    role->heart2.use = role->heart2.skill1.use = true;
    role->heart2.SetCurrentLevel(12);
    role->heart2.skill1.nickName = "碰瓷";
    role->heart2.skill2.nickName = "old name";
    // Passing false loads over an existing role: use flags and levels stay, and names come from
    // the table again, except 碰瓷. The second skill of heart 2 is row 7.
    LoadConfig::instance->LoadSkill(*role, false);
    EXPECT_TRUE(role->heart2.use);
    EXPECT_EQ(role->heart2.CurrentLevel(), 12);
    EXPECT_EQ(role->heart2.skill1.nickName, "碰瓷");
    EXPECT_EQ(role->heart2.skill2.nickName, "技7");
}

TEST_F(SkillTable, TheHeavenlyPunishmentGrowsWithVipAndStaysGrown) {
    LoadConfig::instance->LoadSkill(*role, true);
    // Row 30 says 技30, so this name comes from LoadSkill and not from the table.
    EXPECT_EQ(role->heart8.skill1.nickName, "天罚");
    // A separate copy in a skill slot, which LoadSkill has to rename along with the heart's own
    // skill.
    role->skill[3] = std::make_shared<Skill>(role->heart8.skill1);
    role->SetVip(8);
    LoadConfig::instance->LoadSkill(*role, false);
    role->SetVip(0);
    // Loading again at VIP 0 must not undo the growth reached at VIP 8.
    LoadConfig::instance->LoadSkill(*role, false);
    EXPECT_EQ(role->heart8.skill1.nickName, "真·天罚");
    EXPECT_EQ(role->skill[3]->nickName, "真·天罚");
}
