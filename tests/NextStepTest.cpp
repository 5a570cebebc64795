/*
 * Checks the advice that the game gives a role: the next step, the next goal and the hints for a
 * breakthrough. Each test puts the role into a state, reads the text, does what it says and
 * expects other advice. The order of the lines matters, because a more urgent step hides the ones
 * behind it and has to be settled before they can show. Time is passed in, so waiting is done by
 * moving the fixture's own clock.
 */
#include "screens/NextStep.h"
#include "activities/NewDay.h"
#include "battle/Drops.h"
#include "battle/Stages.h"
#include "challenges/Gathering.h"
#include "challenges/SkyTower.h"
#include "challenges/Xiangyang.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "equipment/Crafting.h"
#include "equipment/GodSets.h"
#include "model/Calendar.h"
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "progression/RealmHints.h"
#include "progression/Realms.h"
#include "screens/NextGoal.h"
#include "shop/Vip.h"
#include "tests/MainScene.h"
#include "tests/TheRole.h"
#include <gmock/gmock.h>
#include <regex>

using testing::HasSubstr;
using testing::Not;

namespace {
class NextStepNote : public MainScene {
protected:
    NextStepNote() { NameRole("云中剑客"); }

    std::string Step() { return NextStep(Role(), now); }

    // The levels of the bosses that may leave it.
    std::vector<int> BossesWith(const std::string& item) {
        std::vector<int> levels;
        auto isIt = [&](const Drop& drop) {
            // A drop whose id finds no item is passed over.
            return GetItem(drop.id, ById) && GetItem(drop.id, ById)->nickName == item;
        };
        for (const auto& map : LoadConfig::instance->map)
            if (map->maptype == MapType::BOSS && std::ranges::any_of(DropsOf(*GetMonsters(*map, Role()).front()), isIt))
                levels.push_back(numbers::ToInt(map->level));
        std::ranges::sort(levels);
        return levels;
    }

    // Taken once, after the main scene has set the login time. It stands still until a test moves
    // it.
    DateTime now = LoginRole::instance->nowtime;
};
}

TEST_F(NextStepNote, AStepGoesWhenItIsDone) {
    // With experience full and energy at 0 only energy is lacking; with energy as well, one win
    // brings the level.
    Role().level = 36;
    Role().SetExp(Role().maxExp);
    Role().SetEnergy(0);
    EXPECT_THAT(Step(), HasSubstr("只差精力"));
    Role().SetEnergy(1000);
    EXPECT_THAT(Step(), HasSubstr("赢一场升一级"));
    Role().SetExp(0);
    EXPECT_THAT(Step(), HasSubstr("签到"));
    ResetDay(Role(), DayKey(now));
    EXPECT_THAT(Step(), HasSubstr("开个工"));
    ASSERT_TRUE(gathering::CR2(Role(), "月牙湖", 1, now));
    EXPECT_THAT(Step(), HasSubstr("VIP礼包"));
    GetGift(Role(), 0);
    EXPECT_THAT(Step(), HasSubstr("还没用"));
    // The unused gift would go on being the advice, so the bag is emptied to reach the next one.
    Role().bag.itemList.clear();
    EXPECT_THAT(Step(), HasSubstr("精力不多")) << "it pays for no copy and no boss";
    Role().SetEnergy(Role().Maxenergy());
    Maps copies = MapsInReach(Role(), MapType::Copy);
    const char* steps[] = {"墓穴还没去过", "英雄墓园，打到哪儿", "打到最深处"};
    // The advice is read before the entry is paid, since paying for one copy moves it on to the
    // next.
    for (std::size_t copy = 0; copy < std::size(steps); copy++) {
        EXPECT_THAT(Step(), HasSubstr(steps[copy]));
        ASSERT_TRUE(PayEntry(Role(), *copies[copy]));
    }
    FindLogCopy(Role(), copies[1]->id)->die = true;
    ASSERT_TRUE(PayEntry(Role(), *copies[3]));
    EXPECT_THAT(Step(), HasSubstr("BOSS》野猪林"));
    // The work begun at 月牙湖 is finished two hours later, and collecting it comes before the boss.
    now = now + 2 * DateTime::Hour;
    EXPECT_THAT(Step(), HasSubstr("收取"));
}

TEST_F(NextStepNote, WhoHasDoneHisRoundsIsSentToTheRealmsAndToUseWhatHeHoards) {
    Player& role = Role();
    // From here to the loop over the maps the daily and one-time advice is settled, so that only
    // the realms are left to suggest.
    role.rb = Rebirth::One;
    role.level = 66;
    role.maxExp = 2e9;
    role.art = Art::TianShan;
    role.lr = {"59", "89"};
    role.log->mapfilter = true;
    InlaySectGems(role, 5);
    ResetDay(role, DayKey(now));
    ClearVIP(role);
    ASSERT_TRUE(gathering::CR2(role, "月牙湖", 1, now));
    // Energy is refilled before each entry so that no payment fails for lack of it. A limit of 0
    // then leaves no further entry for that map.
    for (int maptype : {MapType::Copy, MapType::BOSS})
        for (const auto& map : MapsInReach(role, maptype)) {
            role.SetEnergy(role.Maxenergy());
            PayEntry(role, *map);
            FindLogCopy(role, map->id)->SetLimitCount(0);
        }
    UpdateChain(role, MapType::Fam);
    // Each realm must be the advice until its own entry is paid, which brings up the next.
    for (const char* realm : {"回声谷", "百人道场"}) {
        ASSERT_THAT(Step(), HasSubstr(realm));
        for (const auto& map : MapsInReach(role, MapType::Fam))
            if (map->nickName == realm)
                PayEntry(role, *map);
    }
    // One piece of cloth for each main slot, as the loop crafts and wears a piece in each of them.
    Put("棉布1级", MainSlots);
    for (int slot = 0; slot < MainSlots; slot++)
        role.bag.Wear(Craft({.slot = slot, .level = 50, .cloth = 1}));
    ASSERT_THAT(Step(), HasSubstr("扫荡打得过"));

    // Each comes before those above it.
    role.SetyB(1e6);
    EXPECT_THAT(Step(), HasSubstr("阴阳玄龙丹"));
    role.heart1.use = true;
    // 1e8 is a twentieth of the 2e9 needed for the level, so it can be spent on the art without a
    // level being near.
    role.SetExp(1e8);
    role.SetGold(1e8);
    EXPECT_THAT(Step(), HasSubstr("天机卷》升10级"));
    Put("五级原石", 100);
    EXPECT_THAT(Step(), Not(HasSubstr("原石"))) << "too few for gems of level 6";
    Put("五级原石", 200);
    EXPECT_THAT(Step(), HasSubstr("敲开"));
    Put("七级体力宝石", 20);
    EXPECT_THAT(Step(), HasSubstr("回收"));

    // With the bag empty, the advice about hoarded things no longer hides the realms.
    role.bag.itemList.clear();
    role.logCopy.back().SetAlreadyCount(0);
    EXPECT_THAT(Step(), HasSubstr("今天还没闯")) << "a lost realm is urged again with its next entry";
}

TEST_F(NextStepNote, AtABottleneckExperienceIsNoWayOn) {
    // Level 59 is a bottleneck: full experience, which at level 36 led to one more win, here leads
    // to the search for the pill.
    Role().level = 59;
    Role().SetExp(Role().maxExp);
    ResetDay(Role(), DayKey(now));
    EXPECT_THAT(NextGoal(Role()), HasSubstr("突破还差"));
    EXPECT_THAT(Step(), HasSubstr("拯救萌新"));
    // Holding a pill is not enough; it must be the one for this breakthrough, 筑基丹.
    Put("昊元丹", 1);
    EXPECT_THAT(Step(), HasSubstr("拯救萌新")) << "that pill is for the next door";
    Put("筑基丹", 1);
    EXPECT_THAT(Step(), HasSubstr("可以突破了"));
    EXPECT_EQ(NextGoal(Role()), "突破到筑基");
}

TEST_F(NextStepNote, TheGoalIsNeverBeyondTheNextBreakthrough) {
    // At 49 the goal is the next level, at 56 it is 59, where the breakthrough waits. After one
    // rebirth that limit moves to 89, and the copy at 80 comes first.
    Role().level = 49;
    EXPECT_EQ(NextGoal(Role()), "50级：洞府和活动");
    Role().level = 56;
    EXPECT_THAT(NextGoal(Role()), HasSubstr("59级"));
    Role().rb = Rebirth::One;
    Role().level = 72;
    EXPECT_EQ(NextGoal(Role()), "80级：打通副本机关城");
    for (const auto& copy : MapsInReach(Role(), MapType::Copy)) {
        // The cost of the copy plus 1000 covers each entry, whatever the ones before it took.
        Role().SetEnergy(CostOf(*copy).energy + 1000);
        ASSERT_TRUE(PayEntry(Role(), *copy));
        FindLogCopy(Role(), copy->id)->die = true;
    }
    EXPECT_THAT(NextGoal(Role()), HasSubstr("89级")) << "what is won early is no goal";
}

TEST_F(NextStepNote, WhatOpensLaterIsToldUntilItIsTaken) {
    // A late role is given one feature after another. Each hint must vanish once the thing is
    // done, and the exchange is named only when the materials for it are in the bag.
    Role().rb = Rebirth::Eight;
    Role().level = 260;
    Role().pc.level = 2;
    ResetDay(Role(), DayKey(now));
    Role().ce = 1e9f;
    EXPECT_THAT(Step(), HasSubstr("战力直达"));
    tower::RushSKY(Role(), false);
    EXPECT_THAT(Step(), HasSubstr("仙界之门"));
    Role().xo->xjC = 1;
    EXPECT_THAT(Step(), Not(HasSubstr("兑换神装")));
    Put("玄星石", 100);
    Put("极冰石胆", 20);
    EXPECT_THAT(Step(), HasSubstr("兑换神装"));
    // Buying the weapon only puts it in the bag, so the advice turns to wearing it.
    ASSERT_TRUE(BuyGodPiece(NextGodSet(), Equipment::Weapon));
    EXPECT_THAT(Step(), HasSubstr("星光の长剑》穿戴"));
    ASSERT_TRUE(Role().bag.Wear(Role().bag.FindEquipment("星光")));
    EXPECT_THAT(Step(), Not(HasSubstr("穿戴")));
}

TEST_F(NextStepNote, OnlyABossThatASweepMeetsIsSaidToBeBack) {
    Role().rb = Rebirth::Three;
    Role().level = 120;
    Role().pc.level = 2;
    Role().SetEnergy(10000);
    ResetDay(Role(), DayKey(now));
    // Adds the record of a boss won once. No time of the win is set, so the record keeps its
    // default.
    auto winLongAgo = [](const Map& map) {
        LogCopy& stage = Role().logCopy.emplace_back();
        stage.id = map.id;
        stage.maptype = MapType::BOSS;
        stage.addcount = 1;
    };
    // A battlefield of 襄阳 has the same kind of record, yet must not be announced; the boss from
    // the role's own reach must be.
    winLongAgo(*xiangyang::Battlefields().front());
    EXPECT_THAT(Step(), Not(HasSubstr("BOSS回来了")));
    winLongAgo(*MapsInReach(Role(), MapType::BOSS).back());
    EXPECT_THAT(Step(), HasSubstr("BOSS回来了"));
}

TEST_F(NextStepNote, ABreakthroughSaysWhereToGetOnlyWhatIsLacking) {
    Role().rb = Rebirth::Six;
    Role().level = 239;
    EXPECT_THAT(realms::Hints(Role()), testing::Contains(HasSubstr("驾轻就熟")));
    // Exactly one hint may speak of these cards, and it goes once ten of each are in the bag.
    EXPECT_THAT(realms::Hints(Role()), testing::Contains(HasSubstr("刷新卡")).Times(1));
    for (const char* card : {"BOSS刷新卡", "副本重置卡", "秘境刷新卡"})
        Put(card, 10);
    EXPECT_THAT(realms::Hints(Role()), Not(testing::Contains(HasSubstr("刷新卡"))));
}

TEST_F(NextStepNote, EveryNeedOfEveryDoorHasAHintAndItsBossesLeaveTheThing) {
    // The condition first sets the rebirth and then asks whether another follows, so the loop ends
    // at the last one without a fixed count.
    for (int stage = 0; Role().rb = static_cast<Rebirth>(stage), realms::HasNext(Role()); stage++)
        for (const realms::Need& need : realms::Needs(Role())) {
            std::string hint(realms::HintFor(need));
            SCOPED_TRACE(need.name + " · " + hint);
            EXPECT_NE(hint, "");
            // Hints without a boss, those for a world boss and the one for 魔核 are not compared
            // with the drops of the boss maps.
            if (!Contains(hint, "BOSS") || Contains(hint, "世界BOSS") || need.name == "魔核")
                continue;
            std::vector<int> levels = BossesWith(need.name);
            ASSERT_THAT(levels, Not(testing::IsEmpty()));
            // The first number before 级 must be the lowest level found. A hint without such a
            // number passes, as long as some boss leaves the item. The match points into the hint,
            // so that string has to outlive it.
            if (std::smatch said; std::regex_search(hint, said, std::regex("([0-9]+)级")))
                EXPECT_EQ(levels.front(), numbers::ParseInt(said.str(1)));
        }
}
