/*
 * Uses items through the real bag panel and checks how many are gone, what the role has become and
 * what the player is told. ItemUseTest builds a named role of level 300 with an empty bag and
 * sends the tips to Ears; Use and UseNew press an item and count what it cost. Many tests are
 * tables whose rows share one role, so a row may rest on what an earlier row has done. Items that
 * open a dialog cost nothing at first and are counted again after the confirmation. EssencesTest
 * needs no scene and asks the limits on essences directly.
 */
#include "inventory/ItemUse.h"
#include "inventory/GiftPacks.h"
#include "inventory/KnapsackPanel.h"
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "model/MonthCard.h"
#include "model/QualityColor.h"
#include "progression/Essences.h"
#include "shell/GameWorld.h"
#include "tests/MainScene.h"
#include "tests/Rules.h"
#include "tests/TheRole.h"
#include <gmock/gmock.h>

namespace {

using testing::HasSubstr;

// A grown role with an empty bag in the real game, whose tips are remembered.
class ItemUseTest : public MainScene {
protected:
    // Stands in for the game's world and keeps what it would have shown. last serves for exact
    // comparison, and all for messages that are followed by others. A log question is stored with
    // its code in front, so code 15 gives a text that begins with 15.
    struct Ears : GameWorld {
        void ShowTip(const std::string& text) override { Hear(text); }
        void ShowRollTip(const std::string& text) override { Hear(text); }
        void QuestionLog(int code, const std::string& text) override { Hear(std::to_string(code) + text); }
        void Hear(const std::string& text) {
            last = text;
            all += text + "\n";
        }
        std::string last, all;
    };

    ItemUseTest() {
        NameRole("云中剑客");
        role.level = 300;
        role.art = Art::ShaoLin;
        // Emptied so that the counts below come from the test alone.
        bag.itemList.clear();
        World::Set(&ears);
    }

    // Uses the item, and returns how many of it are gone afterwards.
    double Use(const std::string& name, int count = 1) {
        // Forgets the messages of earlier uses but keeps the object, because World holds its
        // address.
        ears = {};
        double before = Count(name);
        KnapsackPanel::instance->UseItem(*GetItem(name, ByName), count);
        // A difference and not a remainder, so it also holds when the bag had more of the item
        // than was asked for.
        return before - Count(name);
    }
    double UseNew(const std::string& name, int count = 1) {
        Put(name, count);
        return Use(name, count);
    }
    // Leaves no place in the bag for anything new.
    void FillBag() {
        // Adds one of each kind that is not in the bag yet, because a kind that is there would
        // join its stack and take no place.
        for (const Item& item : LoadConfig::instance->library)
            if (bag.FreeStacks() > 0 && item.bigtype == 7 && !bag.FindItem(item.nickName))
                Put(item.nickName, 1);
        // Takes away the places still free, in case the catalogue has too few kinds to fill them.
        role.log->maxItemBagCount -= static_cast<float>(bag.FreeStacks());
    }

    Ears ears;
    // These references are bound once, to the player the scene starts with. After Restart the
    // tests therefore read Player::current again.
    Player& role = *Player::current;
    Knapsack& bag = Player::current->bag;
};

}

// Compares in both directions: a usable item without an effect fails, and so does an effect for an
// item that is not marked usable.
TEST_F(ItemUseTest, EveryUsableItemOfTheCatalogueHasAnEffect) {
    for (const Item& item : LoadConfig::instance->library)
        EXPECT_EQ(AllItemEffects().contains(item.nickName), item.use) << item.nickName;
}

TEST_F(ItemUseTest, CountsWhatIsUsedAndSaysSo) {
    // Asking for 0 uses one note but no pack, and asking for more than the bag holds uses what is
    // there. Other limits come from the role or the item: 100,000 in one go for 纳戒, and a single
    // piece for items whose effect cannot be repeated.
    constexpr struct {
        const char* item;
        int inBag, asked, used;
        const char* said;
    } cases[] = {
        {"10000元宝", 10, 7, 7, "消耗了 10000元宝*7"},
        {"100元宝", 3, 1, 1, "元宝+100"},
        {"100元宝", 3, 0, 1, "元宝+100"},
        {"100元宝", 3, 9, 3, "消耗了 100元宝*3"},
        {"神壕礼包", 3, 0, 0, "请输入大于0的整数"},
        {"兔年专属[普通]", 5, 3, 1, "消耗了 兔年专属[普通]*1"},
        {"玄灵丹", 2, 1, 1, "使用成功，当前幻境战斗回合数为:31"},
        {"玄灵丹", 300, 250, 69, "消耗了 玄灵丹*69"},
        {"纳戒", 300, 250, 250, "消耗了 纳戒*250"},
        {"纳戒", 200'000, 150'000, 100'000, "消耗了 纳戒*100000"},
        {"天灵丹", 80, 80, 70, "消耗了 天灵丹*70"},
        {"攻击秘术", 201, 201, 200, "消耗了 攻击秘术*200"},
        {"易容丹105", 10, 10, 1, "消耗了 易容丹105*1"},
        {"易容丹", 10, 10, 10, "消耗了 易容丹*10"},
        {"转性丹", 10, 10, 1, "消耗了 转性丹*1"},
        {"面包", 0, 1, 0, "无效物品"},
        {"玄星石", 5, 1, 0, "15不能直接使用"},
    };
    // The bag is emptied for each row, but the role goes on. The first 玄灵丹 brings the rounds to
    // 31, so of the 250 asked for later just 69 fit below the limit of 100.
    for (const auto& [item, inBag, asked, used, said] : cases) {
        bag.itemList.clear();
        Put(item, inBag);
        EXPECT_EQ(Use(item, asked), used) << item << asked;
        EXPECT_EQ(ears.last, said);
    }
    EXPECT_EQ(role.mo->TN1, 1);
}

TEST_F(ItemUseTest, WhatWouldHaveNoEffectIsKeptAndTheReasonTold) {
    // Puts the counters at their limits, so that the pills and the book refuse at the first try.
    role.mo->soarCount = role.mo->HJRound = 100;
    role.mo->ajms = 200;
    role.art = Art::TianShan;
    // Neither day is today and no copies are logged below, so the reset cards have nothing to
    // reset.
    role.log->signlist = {"2023-11-13", "2023-11-14"};
    role.logCopy.clear();
    constexpr struct {
        // before is used once first and must succeed. A null means that the row needs no such
        // step, or rests on an earlier one: the common rabbit item is refused because of the
        // legendary one in the row above it.
        const char *before, *item, *said;
    } cases[] = {
        {"神行の散", "神行の散", "药力还在"},
        {"兔年专属[传说]", "兔年专属[传说]", "已经有兔年专属[传说]"},
        {nullptr, "兔年专属[普通]", "已经有兔年专属[传说]"},
        {"兔年专属[史诗]", "兔年专属[史诗]", "已经有兔年专属[史诗]"},
        {"虎年专属[史诗]", "虎年专属[稀有]", "已经有虎年专属[史诗]"},
        {"易容丹105", "易容丹105", "已经是这个模样"},
        {"仙法·治疗术", "仙法·治疗术", "无需重复学习"},
        {"仙法·圣疗术", "仙法·治疗术", "无需重复学习"},
        {nullptr, "技能·即死魔法", "只有慕容和少林"},
        {nullptr, "天灵丹", "上限100"},
        {nullptr, "玄灵丹", "上限100"},
        {nullptr, "攻击秘术", "最多可使用200本"},
        {nullptr, "藏天丹", "不限次数"},
        {nullptr, "签到重置卡", "今天还没有签到"},
        {nullptr, "副本重置卡", "次数都还在"},
        {nullptr, "秘境刷新卡", "次数都还在"},
        {nullptr, "BOSS刷新卡", "BOSS都在"},
    };
    for (const auto& [before, item, said] : cases) {
        EXPECT_TRUE(!before || UseNew(before) == 1) << before;
        EXPECT_EQ(UseNew(item), 0) << item;
        EXPECT_THAT(ears.last, HasSubstr(said));
    }
}

TEST_F(ItemUseTest, ARoleWithoutASectLearnsTheCommonSkillsByTheLetterToo) {
    role.art = Art::NONE;
    // The button tells when the choice comes back. At 10 and 40 it names the next level that asks,
    // while from 50 on a letter of invitation is needed.
    for (auto [level, later] : {std::pair{10, "20级再选"}, {40, "50级再选"}, {50, "以后凭邀请函加入"}}) {
        role.level = static_cast<float>(level);
        role.EnterArt();
        Frames(1);
        EXPECT_EQ(At("SelectArt/SureJoin/Return").Text(), later);
        Press("SelectArt/SureJoin/Return");
    }
    role.EnterArt();
    // Choosing a sect without confirming it is enough to be remembered: the next time, the dialog
    // opens with that sect.
    Press("SelectArt/SelectArt/Water");
    role.EnterArt(); // the next level that asks
    EXPECT_THAT(At("SelectArt/SureJoin/Tip&Introduce").Text(), HasSubstr("天山"));
    Press("SelectArt/SureJoin/Return");
    role.level = 300;
    ASSERT_EQ(UseNew("技能·天罚"), 1);
    UseNew("门派邀请函");
    Press("SelectArt/SureJoin/Sure");
    // Counts over the nine hearts, so a common skill that was missed anywhere would show.
    std::ptrdiff_t known = 0;
    for (int heart = 1; heart <= 9; heart++)
        known += std::ranges::count(role.HeartAt(heart).Skills(), true, &Skill::use);
    EXPECT_EQ(known, 22) << "21, and the one from the book";
    EXPECT_EQ(Count("门派邀请函"), 0);
    EXPECT_THAT(ears.all, HasSubstr("恭喜你加入 少林"));
}

TEST_F(ItemUseTest, NotesCardsAndStonesAreSettledAtOnce) {
    role.SetyB(0);
    Put("10000元宝", 10);
    EXPECT_EQ(Use("10000元宝", 7), 7);
    EXPECT_EQ(role.yB(), 70'000);
    EXPECT_EQ(UseNew("1000000元宝", 3000), 3000);
    // Seven notes of 10,000 and 3000 of 1,000,000. The sum is beyond what a 32-bit integer holds.
    EXPECT_EQ(role.yB(), 3'000'070'000);

    role.SetVipscore2(99'750);
    EXPECT_EQ(UseNew("VIP积分卡", 3), 3);
    // Three cards add 100 points each to 99,750, and the VIP rank must follow at once.
    EXPECT_EQ(role.Vipscore2(), 100'050);
    EXPECT_EQ(role.Vip(), 7);

    bag.itemList.clear();
    EXPECT_EQ(UseNew("五级原石", 3), 3);
    // The three raw stones become a single stack, so they all turn into the same gem. Which one is
    // not known here, so its name for the message is taken from the bag.
    ASSERT_EQ(bag.itemList.size(), 1U);
    EXPECT_EQ(bag.itemList[0]->quality, 5);
    EXPECT_EQ(bag.itemList[0]->Count(), 3);
    EXPECT_THAT(ears.all, HasSubstr("获得" + GetQualityColor(*bag.itemList[0]) + "*3\n"));
}

TEST_F(ItemUseTest, LockedAndTooHighItemsAreKept) {
    Put("面包", 1);
    role.level = 1;
    EXPECT_EQ(Use("面包"), 0);
    EXPECT_EQ(ears.last, "装备或物品等级过高无法使用");
    // The level is put right again, so that the lock alone is the reason for the next refusal.
    role.level = 300;
    bag.FindItem("面包")->lockItem = true;
    EXPECT_EQ(Use("面包"), 0);
    EXPECT_EQ(ears.last, "请解锁物品再使用");
}

TEST_F(ItemUseTest, NobodyEatsMoreThanFits) {
    role.SetEnergy(role.Maxenergy() - 5000);
    // Two loaves leave some of the 5000 missing and the third fills it up, so 197 are kept. The
    // remark about being full comes before the count of what was eaten.
    EXPECT_EQ(UseNew("面包", 200), 3);
    EXPECT_EQ(role.Energy(), role.Maxenergy());
    EXPECT_THAT(ears.all, HasSubstr("已经吃饱啦"));
    EXPECT_EQ(ears.last, "消耗了 面包*3");
    EXPECT_EQ(Use("面包", 200), 0);
    EXPECT_EQ(ears.last, "已经吃饱啦");

    role.SetEnergy(0);
    role.SetMaxenergy(12345);
    UseNew("粽子");
    // Six tenths of the largest energy: 12345 × 0.6 = 7407.
    EXPECT_EQ(ears.last, "恢复精力7407点");
}

TEST_F(ItemUseTest, SpeedScrollsFollowEachOther) {
    // A scroll works from the speed that the one before it leaves. The sixth lifts 10 to 12, but
    // at 12 it refuses, as does the eighth, which needs the seventh first.
    constexpr struct {
        const char* scroll;
        float before, after;
        const char* said;
    } cases[] = {
        {"卷轴·一级速度", 1.5F, 2, "消耗了"},
        {"卷轴·六级速度", 10, 12, "消耗了"},
        {"卷轴·六级速度", 12, 12, "需要先使用5级速度卷轴\n战斗速度已经有12倍"},
        {"卷轴·八级速度", 12, 12, "需要先使用7级速度卷轴"},
        {"卷轴·三级速度", 10, 10, "当前版本默认10倍速"},
        {"卷轴·九级速度", 16, 20, "消耗了"},
    };
    for (const auto& [scroll, before, after, said] : cases) {
        bag.itemList.clear();
        role.SetFightspeed(before);
        // Two scrolls are put in the bag and at most one is used, so the count gone is 1 when the
        // speed changed and 0 when not.
        EXPECT_EQ(UseNew(scroll, 2), after != before) << scroll << before;
        EXPECT_EQ(role.Fightspeed(), after);
        EXPECT_THAT(ears.last, HasSubstr(said));
    }
}

TEST_F(ItemUseTest, SourcesLeadBeyondTheLastEssence) {
    // 本质 is the essence, which ends at 160 eaten; 本源 is the source, which begins there. left may
    // go below zero, because the rows fit 20 more sources at 550 and at each 50 levels after: at
    // 549 the bottom is 0, at 599 it is -20, and at 600 there is room again.
    constexpr struct {
        const char* item;
        int eaten, left;
        float level;
        bool used;
    } cases[] = {
        {"力量の本质", 160, 20, 700, false},  {"力量の本质", 0, 20, 300, true},    {"力量の本源", 159, 20, 549, false},
        {"力量の本源", 160, 0, 549, false},   {"力量の本源", 160, 1, 549, true},   {"力量の本源", 160, 0, 550, true},
        {"力量の本源", 180, -20, 599, false}, {"力量の本源", 180, -20, 600, true},
    };
    for (const auto& [item, eaten, left, level, used] : cases) {
        role.SetStrongOrigin(eaten);
        role.mo->lb1 = left;
        role.level = level;
        EXPECT_EQ(UseNew(item, 2), used) << item << eaten << left;
        EXPECT_EQ(role.StrongOrigin(), eaten + used);
        // A source takes one from the allowance. An essence, used below 160 eaten, leaves it
        // alone.
        EXPECT_EQ(role.mo->lb1, left - (used && eaten >= 160));
    }
    for (bool last : {false, true}) { // no breakthrough brings more from 700 on
        // At 699 the bottom is -60 and at 700 it is -80, so both roles have used up what their
        // level allows.
        role.level = last ? 700 : 699;
        role.mo->lb1 = last ? -80 : -60;
        EXPECT_EQ(UseNew("力量の本源"), 0);
        EXPECT_EQ(ears.last, std::string("每次突破可使用20个本源") + (last ? "\n现在已经全部用完" : ""));
    }
}

TEST_F(ItemUseTest, BooksTeachWhatTheRoleMayLearn) {
    struct Case {
        const char* book;
        int used;
        const char* said;
    };
    auto read = [&](std::initializer_list<Case> cases) {
        for (const auto& [book, used, said] : cases) {
            // The rows build on each other: a book refused for want of its forerunner is tried
            // again after that one has been read. ears.all holds the messages of this one use,
            // since Use clears it.
            EXPECT_EQ(UseNew(book), used) << book;
            EXPECT_THAT(ears.all, HasSubstr(said)) << book;
        }
    };
    // Forgets what the role has learnt so far, so that the first reading of a book is really new.
    for (int heart = 1; heart <= 9; heart++)
        for (Skill* skill : role.HeartAt(heart).Skills())
            skill->use = false;
    // Puts a copy of the skill in the role's battle line. Learning the true form must change this
    // copy as well as the heart's own skill, which the check after the reading shows.
    role.skill[1] = std::make_shared<Skill>(role.heart8.skill1);
    read({{"技能·摧心魔咒", 0, "无法学习其他门派的技能"},
          {"技能·不败佛指", 1, "恭喜你学会了技能·不败佛指"},
          {"技能·不败佛指", 0, "无需重复学习"},
          {"技能·真·天罚", 0, "需要先学会天罚"},
          {"技能·天罚", 1, "恭喜你学会了技能·天罚"},
          {"技能·天罚", 0, "已经学会了天罚"},
          {"技能·真·天罚", 1, "恭喜你学会了技能·真·天罚"},
          {"技能·真·天罚", 0, "无需重复学习"},
          {"仙法·真天罚", 0, "需要先学习 仙法·天罚"},
          {"仙法·天罚", 1, "恭喜你学会了"},
          {"仙法·治疗术", 1, "恭喜你学会了"},
          {"仙法·真天罚", 1, "恭喜你学会了"}});
    EXPECT_TRUE(role.heart8.skill1.main);
    EXPECT_EQ(role.skill[1]->nickName, "真·天罚");
    std::vector<std::string> immortal;
    for (const auto& skill : role.mo->skillList)
        immortal.push_back(skill->nickName);
    EXPECT_THAT(immortal, testing::IsSupersetOf({"仙法·治疗术", "仙法·真天罚"}));
    // The true form takes the place of the simple one and does not stand beside it.
    EXPECT_THAT(immortal, testing::Not(testing::Contains("仙法·天罚")));

    Heart& heart = role.heart5;
    heart.use = false;
    // One level above the role's 300 refuses, while exactly 300 is accepted.
    heart.learnLevel = 301;
    read({{"心法·离殇卷", 0, "需要301级才能学习"}});
    heart.learnLevel = 300;
    read({{"心法·离殇卷", 1, "学会了心法·离殇卷"}, {"心法·离殇卷", 0, "你已经学会了此心法无需再学习"}});

    Restart();
    // Shows that the new name and the learnt skill were saved.
    EXPECT_EQ(Player::current->heart8.skill1.nickName, "真·天罚");
    EXPECT_TRUE(Player::current->heart2.skill1.use);
}

TEST_F(ItemUseTest, CopyCardsOpenTheCopiesOrBringTheirDrops) {
    // Drops need at least 3 asked for, more cards in the bag than the 4 of the second row, a level
    // above 240 and enough ingots. Where one of the first three fails, the card opens the copies
    // again. With one ingot too few for six, nothing happens and the card is kept.
    constexpr struct {
        int inBag, asked;
        float level;
        double ingots;
        bool drops, opens;
    } cases[] = {
        {5, 3, 300, 200'000, true, false}, {4, 3, 300, 200'000, false, true}, {5, 3, 240, 200'000, false, true},
        {5, 2, 300, 200'000, false, true}, {8, 6, 300, 576'000, true, false}, {8, 6, 300, 575'999, false, false},
        {1, 1, 300, 0, false, true},
    };
    for (const auto& [inBag, asked, level, ingots, drops, opens] : cases) {
        bag.itemList.clear();
        Put("副本重置卡", inBag);
        role.level = level;
        role.SetyB(ingots);
        role.SetGold(0);
        LogCopy copy;
        copy.maptype = 2;
        // Three visits already made, which opening sets back to 0 and the drops leave as they are.
        copy.SetAlreadyCount(3);
        role.logCopy = {copy};
        // One card goes in either case, however many were asked for; the number asked for sets the
        // size of the drops.
        EXPECT_EQ(Use("副本重置卡", asked), drops || opens) << inBag << asked << level;
        // 178 stones for each card asked for, so 534 for three and 1068 for six. The ingots and
        // the gold do not grow in step: twice the number costs 576,000 instead of 136,000 and
        // brings half as much gold again.
        EXPECT_EQ(Count("精金石"), drops ? 178 * asked : 0);
        EXPECT_EQ(role.yB(), drops ? ingots - (asked == 3 ? 136'000 : 576'000) : ingots);
        EXPECT_EQ(role.Gold(), drops ? (asked == 3 ? 62.4e9 : 93.6e9) : 0);
        EXPECT_EQ(role.logCopy[0].AlreadyCount(), opens ? 0 : 3);
    }
}

TEST(MonthCard, AddsItsDaysToWhatIsLeft) {
    // A card adds 31 days to the later of today and the old end. 31 May becomes 1 July, while an
    // end that has passed counts from 11 May and gives 11 June.
    constexpr struct {
        const char *paid, *end, *newEnd;
    } cases[] = {
        {"", "", "2024-06-11"},
        {"2024-05-10", "2024-05-31", "2024-07-01"},
        {"2024-04-30", "2024-04-30", "2024-06-11"},
        {"2024-05-10", "2024-02-01", "2024-06-11"}, // ran out long ago
    };
    for (const auto& [paid, end, newEnd] : cases) {
        std::string start = paid, last = end;
        // start and last are changed in place. One minute to midnight checks that the time of day
        // does not push the dates on by a day.
        RenewMonthCard(start, last, DateTime(2024, 5, 11, 23, 59));
        EXPECT_EQ(start, "2024-05-11");
        EXPECT_EQ(last, newEnd);
    }
}

TEST_F(ItemUseTest, APackThatDoesNotFitIsKept) {
    for (const char* pack : {"VIP3礼包", "神壕礼包", "5级黄昏礼包", "五级原石", "黄金月卡", "10颗阴阳玄龙丹"}) {
        bag.itemList.clear();
        // FillBag lowers the limit, so it is set back for each pack.
        role.log->maxItemBagCount = 500;
        // Two, so that using one would not clear its stack and make a place for the contents.
        Put(pack, 2);
        FillBag();
        auto stacks = bag.itemList.size();
        EXPECT_EQ(Use(pack), 0) << pack;
        EXPECT_EQ(bag.itemList.size(), stacks) << pack;
        EXPECT_THAT(ears.all, testing::AnyOf(HasSubstr("背包已满"), HasSubstr("个空间"))) << pack;
        EXPECT_EQ(role.titles.size(), 0U);
        EXPECT_FALSE(role.cardlv);
    }
}

TEST_F(ItemUseTest, AVipPackAsksForThePlacesThatItReallyLacks) {
    // With two packs and no pill, each kind needs a place of its own. One fewer is needed when a
    // pill is there to be joined, or when the last pack leaves its own place free.
    int kinds = static_cast<int>(VipPack(12).size()) + 1; // with the pill
    for (auto [packs, pills, needed] : {std::tuple{2, 0, kinds}, {2, 1, kinds - 1}, {1, 0, kinds - 1}}) {
        bag.itemList.clear();
        Put("VIP12礼包", packs);
        Put("虚灵丹", pills);
        for (int lacks : {1, 0}) {
            // Leaves exactly lacks places too few. The refusal comes first in the loop, so the
            // pack is still there for the try that fits.
            role.log->maxItemBagCount += static_cast<float>(needed - lacks - bag.FreeStacks());
            EXPECT_EQ(Use("VIP12礼包"), lacks ? 0 : 1) << packs << pills;
            EXPECT_THAT(ears.all, HasSubstr(lacks ? "还需要1个空间" : "虚灵丹"));
        }
    }
}

TEST_F(ItemUseTest, PacksGiveWhatTheyHold) {
    EXPECT_EQ(UseNew("VIP12礼包"), 1);
    // An empty pack would let the loop below pass without checking anything.
    EXPECT_FALSE(VipPack(12).empty());
    for (const auto& [name, count] : VipPack(12))
        EXPECT_EQ(Count(name), count) << name;
    EXPECT_EQ(Count("虚灵丹"), 1);

    bag.itemList.clear();
    EXPECT_EQ(UseNew("神壕礼包", 2), 2);
    EXPECT_EQ(ears.last, "消耗了 2 个神壕礼包");
    // Two packs of 160 scales and 8 cards each.
    EXPECT_EQ(Count("龙鳞"), 320);
    EXPECT_EQ(Count("BOSS刷新卡"), 16);
    EXPECT_EQ(UseNew("10颗阴阳玄龙丹", 2) + UseNew("50颗阴阳玄龙丹"), 3);
    EXPECT_EQ(Count("阴阳玄龙丹"), 70);

    // Enough for a mount: it is exchanged at once.
    role.equipmentlist[9] = nullptr;
    bag.itemList.clear();
    EXPECT_EQ(UseNew("VIP2礼包"), 1);
    EXPECT_EQ(Count("龙血石"), 0);
    ASSERT_TRUE(role.equipmentlist[9]);
    EXPECT_EQ(role.equipmentlist[9]->level, 10);
}

TEST_F(ItemUseTest, ThePacksOfTheDuskDrawTheirLuckAhead) {
    // Numbers drawn ahead, one for each pack and taken from the front. The 10 wins title 9 from a
    // pack of level 1 and the 9 does not; the 200 wins title 1 from a pack of level 9.
    role.mo->uhhL = {10, 9, 200, 199};
    EXPECT_EQ(UseNew("1级黄昏礼包"), 1);
    EXPECT_EQ(role.titles, std::vector{9});
    ASSERT_EQ(bag.itemList.size(), 5U) << "four orbs and one extra";
    for (const auto& stack : bag.itemList)
        if (!stack->nickName.ends_with("宝珠"))
            EXPECT_THAT(ears.all, HasSubstr("额外获得" +
                                            RewardsText({{stack->nickName, static_cast<int>(stack->Count())}}) + "\n"));
    EXPECT_EQ(UseNew("1级黄昏礼包"), 1);
    EXPECT_NE(role.titles[1], 9);
    EXPECT_EQ(UseNew("9级黄昏礼包"), 1);
    EXPECT_EQ(role.titles[2], 1);
    EXPECT_EQ(role.mo->uhhL, std::vector{199});
    // Three packs of two different levels gave 233 each, so this number does not depend on the
    // level.
    EXPECT_EQ(Count("玄武宝珠"), 3 * 233);
    EXPECT_EQ(UseNew("9级黄昏礼包", 2), 2);
    // The first of these two packs uses up the 199. The second needs a new supply of 20 and takes
    // one from it.
    EXPECT_EQ(role.mo->uhhL.size(), 19U);
    EXPECT_EQ(role.log->du, 5);
}

TEST_F(ItemUseTest, ABlindBoxHoldsTheScarcestDragonBall) {
    // The fifth and the sixth are missing, and on a tie the lower number goes first, so the first
    // box gives the fifth. Of the next three, one gives the sixth. The second, third, fifth and
    // sixth then stand at one, and the last two boxes raise the second and the third.
    Put("一星龙珠", 3);
    Put("二星龙珠", 1);
    Put("三星龙珠", 1);
    Put("四星龙珠", 5);
    Put("七星龙珠", 2);
    UseNew("龙珠盲盒");
    EXPECT_EQ(Count("五星龙珠"), 1);
    UseNew("龙珠盲盒", 3);
    EXPECT_EQ(Count("六星龙珠"), 1);
    EXPECT_EQ(Count("二星龙珠"), 2);
    EXPECT_EQ(Count("三星龙珠"), 2);
}

TEST_F(ItemUseTest, AChangeIsPaidWhenItIsMade) {
    EXPECT_EQ(UseNew("更名卡"), 0);
    // One name is too long and the other is the one the role has already. Both leave the dialog
    // open and the card unpaid.
    for (const char* refused : {"太长的名字不能用啊", "云中剑客"}) {
        At("TopPanel/BGClick/InputField").Get<InputField>()->Set(refused);
        Press("TopPanel/BGClick/Sure");
    }
    Press("TopPanel/BGClick/Return");
    EXPECT_EQ(role.nickName, "云中剑客");
    EXPECT_EQ(Count("更名卡"), 1);
    Use("更名卡");
    At("TopPanel/BGClick/InputField").Get<InputField>()->Set("山中人");
    Press("TopPanel/BGClick/Sure");
    EXPECT_EQ(role.nickName, "山中人");
    EXPECT_EQ(Count("更名卡"), 0);

    EXPECT_EQ(UseNew("门派转换令"), 0);
    Press("SelectArt/SureJoin/Return");
    EXPECT_EQ(Count("门派转换令"), 1);
    Use("门派转换令");
    // Joining the own sect again is paid only if it turns a gem into the sect's kind. The first
    // gem is of that kind already; the second is not, and turns from water to gold while it keeps
    // its second level.
    Press("SelectArt/SelectArt/Gold");
    Press("SelectArt/SureJoin/Sure");
    EXPECT_EQ(Count("门派转换令"), 1) << "it is the role's own sect";
    Item &own = role.HoleList(0)[0], &foreign = role.HoleList(11)[3];
    SetIntoHole(own, *GetItem("三级金晶石", ByName));
    Press("SelectArt/SureJoin/Sure");
    EXPECT_EQ(Count("门派转换令"), 1) << "nor would a gem change";
    SetIntoHole(foreign, *GetItem("二级水晶石", ByName));
    Press("SelectArt/SureJoin/Sure");
    EXPECT_EQ(Count("门派转换令"), 0);
    EXPECT_EQ(own.nickName + foreign.nickName, "三级金晶石二级金晶石");
    EXPECT_EQ(UseNew("门派转换令"), 0);
    Press("SelectArt/SelectArt/Soil");
    Press("SelectArt/SureJoin/Sure");
    EXPECT_THAT(ears.all, HasSubstr("更换门派成功，当前门派为:慕容"));
    EXPECT_EQ(Count("门派转换令"), 0);

    // The face is of the other sex, so it is collected but not worn, and the second pill is
    // refused as long as it could do nothing more.
    EXPECT_EQ(UseNew("易容丹215", 2), 1);
    EXPECT_THAT(ears.all, HasSubstr("无法使用异性头像"));
    EXPECT_EQ(role.iconpath, 100);
    EXPECT_EQ(Use("易容丹215"), 0) << "it is collected already";
    EXPECT_EQ(UseNew("易容丹149"), 1);
    EXPECT_EQ(role.iconpath, 149);
    EXPECT_EQ(UseNew("转性丹"), 1);
    EXPECT_EQ(role.iconpath, 200);
    // After the change of sex the collected face can be worn, so the pill that was left is used
    // now. The list below still names 215 once.
    EXPECT_EQ(Use("易容丹215"), 1);
    EXPECT_EQ(role.iconpath, 215);
    EXPECT_EQ(role.log->iconlist, "215+149+");
    EXPECT_EQ(UseNew("易容丹"), 1);
    // The random pill must keep to the new sex, whose faces start at 200 here.
    EXPECT_GE(role.iconpath, 200);
}

namespace {
// Needs the rules and a role but no scene, since the check touches neither bag nor panel.
class EssencesTest : public Rules {};
}

TEST_F(EssencesTest, TheLevelAndTheOthersHoldTheLeaderBack) {
    struct Case {
        float level;
        std::array<int, 4> eaten; // strength, agility, life, endurance
        int wanted;
        const char* refusal;
    };
    // The level sets a limit for each essence: 70 up to level 269, 100 up to 369. Apart from that,
    // the essence furthest ahead has to wait for the sum: at level 100, 25 may go on but 26 needs
    // 80 in all, and at 380 a sum of 304 passes where 303 does not. An essence that is behind may
    // still be eaten, and of two equal ones the first counts as the leader.
    for (const auto& [level, eaten, wanted, refusal] : std::initializer_list<Case>{
             {269, {70, 70, 70, 70}, 0, "当前最多可使用70个，270级可继续使用"},
             {270, {70, 70, 70, 70}, 0, nullptr},
             {369, {100, 99, 99, 99}, 0, "当前最多可使用100个，370级可继续使用"},
             {400, {100, 100, 130, 100}, 2, "每种本质最多可以使用130个"},
             {470, {130, 130, 130, 130}, 2, nullptr},
             {100, {25, 0, 0, 0}, 0, nullptr},
             {100, {26, 0, 0, 0}, 0, "所有本质数量需要达到80才可以进入下一阶段，当前进度：26/80"},
             {100, {26, 0, 0, 0}, 1, nullptr},
             {100, {30, 30, 0, 0}, 0, "所有本质数量需要达到80才可以进入下一阶段，当前进度：60/80"},
             {100, {30, 30, 0, 0}, 1, nullptr},
             {380, {100, 100, 100, 4}, 0, nullptr},
             {380, {100, 100, 100, 3}, 0, "所有本质数量需要达到304才可以进入下一阶段，当前进度：303/304"},
         }) {
        tips.clear();
        role->level = level;
        for (std::size_t i = 0; i < 4; i++)
            (*role.*Essences[i].setEaten)(eaten[i]);
        EXPECT_EQ(CheckMaxOri(*role, Essences[static_cast<std::size_t>(wanted)]), !refusal) << level << eaten[0];
        // The check tells its refusal itself, once, and says nothing when it agrees.
        EXPECT_EQ(tips, refusal ? std::vector<std::string>{refusal} : std::vector<std::string>{});
    }
}
