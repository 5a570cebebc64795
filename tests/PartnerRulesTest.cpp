/*
 * Checks the partner's rules against the game's own tables: fights, stages, equipment, gems,
 * skills, shop and items. The fixture plays the World itself, so tests move the clock through now
 * and read saves from counters. Messages to the player end up in Ears, where a test reads the
 * latest one. Most tests first call Level, which also works out the attributes, and then call the
 * free functions on p and compare what changed in its bag and in pc.
 */
#include "engine/Lists.h"
#include "engine/Resources.h"
#include "model/World.h"
#include "partner/Enhancement.h"
#include "partner/Gems.h"
#include "partner/Goods.h"
#include "partner/Growth.h"
#include "partner/ItemUse2.h"
#include "partner/PieceActions.h"
#include "partner/Pieces.h"
#include "partner/Seclusion.h"
#include "partner/Skills.h"
#include "partner/Stages2.h"
#include "partner/Standing.h"
#include "partner/Tower.h"
#include <gmock/gmock.h>

namespace partner {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Each new message replaces the one before, so a test sees just the last tip and the last toast.
struct Ears : PartnerWorld {
    void ShowTip(const std::string& text) override { tip = text; }
    void ShowToast(const std::string& text) override { toast = text; }
    std::string tip, toast;
};

// A new partner among the game's own tables.
class PartnerRules : public testing::Test, protected World {
protected:
    // Members are built before this body runs, so the clock and the counters below serve the tests
    // and not the making of the partner.
    PartnerRules() { World::Set(this); }
    ~PartnerRules() override {
        Player::current = nullptr;
        World::Set(nullptr);
        // Puts a fresh configuration in place, so that tables loaded here don't reach the next
        // test.
        LoadConfig::instance = std::make_shared<LoadConfig>();
    }
    static std::string Read(std::string_view path) { return Resources::Text(path); }
    static std::shared_ptr<Player> NewRole() {
        // The tables are loaded before the player is made. The partner further down needs both, so
        // role must stay declared above p.
        LoadConfig::Init(Read);
        Player::current = std::make_shared<Player>();
        Player::current->nickName = "林间客";
        return Player::current;
    }

    std::int64_t Now() override { return now; }
    void SaveGame(bool cloud) override { (cloud ? uploads : saves)++; }

    void Level(int level) {
        pc.level = level;
        UpdateATT(p);
    }
    // Returns a pointer to the very piece in the bag, so a change through it changes the bag's
    // piece too. The default selector falls into the range for 短裤, so pieces made without one
    // share a slot.
    Piece InBag(int level, int selector = 2) {
        return p.bag.equipmentlist.emplace_back(CreatEquipment(p, "", level, selector));
    }
    void Invincible() { pc.attack = 1e9F; } // until its values are next worked out

    std::int64_t now = 1'700'000'000;
    int saves = 0, uploads = 0;
    Ears ears;
    std::shared_ptr<Player> role = NewRole();
    Partner p{*role, PartnerTables::Load(Read), ears};
    PlayerCopy& pc = p.pc;
};

TEST_F(PartnerRules, ANewPartnerLivesOnItsPoints) {
    UpdateATT(p);
    EXPECT_THAT((std::vector{pc.allPoint, pc.attack, pc.defence, pc.maxHp}), ElementsAre(10, 20, 10, 100));
    EXPECT_NEAR(pc.CE3, 26.89, 0.005);
    role->xo->vip = pc.vip = 1;
    UpdateATT(p);
    EXPECT_EQ(pc.log.drop, 549);
    // Membership adds two percent: 20 becomes 20.4.
    EXPECT_FLOAT_EQ(pc.attack, 20 * 1.02F);
}

TEST_F(PartnerRules, WhatWasBoughtBeforeThePartnerIsKeptAndTheBagComesBack) {
    Player buyer;
    buyer.nickName = "早客";
    buyer.pc.lingshi = 1'200'000;
    buyer.pc.log.goldCard = 30;
    Partner first(buyer, p.tables, ears);
    first.bag.AddItem(ids::Crystal, 7);
    // The blank piece is there to be dropped: two go in and one comes back.
    first.bag.equipmentlist = {CreatEquipment(first, "", 10), std::make_shared<Equipment2>()};
    // A second partner of the same player reads the packed bag, so the list has to be packed
    // before it is made.
    first.PackBag();

    Partner again(buyer, p.tables, ears);
    EXPECT_EQ(buyer.pc.nicklist, "_早客_");
    EXPECT_EQ(buyer.pc.lingshi, 1'200'000);
    EXPECT_EQ(buyer.pc.log.goldCard, 30);
    EXPECT_EQ(again.bag.Count(ids::Crystal), 7);
    ASSERT_EQ(again.bag.equipmentlist.size(), 1U);
    EXPECT_EQ(*again.bag.equipmentlist[0], *first.bag.equipmentlist[0]);
}

TEST_F(PartnerRules, ThePartnersJobRaisesTheRolesAttack) {
    role->BaseEquipmentInit(true);
    role->CalculateBaseAttribute();
    float before = role->attack2;
    pc.jobs = DragonSpeaker;
    pc.jobQuality = 10;
    role->CalculateBaseAttribute();
    EXPECT_NEAR(role->attack2 / before, 1.483, 0.001);
}

TEST_F(PartnerRules, LevelsComeOneAtATimeWithTheirGiftsAndEndWithTheTable) {
    Level(59);
    // Enough for many levels, but one call gives one. The rest is kept, so adding nothing brings
    // the next level.
    AddExp(p, 1e9F);
    EXPECT_EQ(pc.level, 60);
    EXPECT_EQ(pc.equipList[TreasureSlot]->level, 1);
    EXPECT_THAT(ears.tip, HasSubstr("法宝"));
    AddExp(p, 0);
    EXPECT_EQ(pc.level, 61);
    p.RefreshAndSave();
    p.RefreshAndSave();
    // Two saves after the rise, but a single upload.
    EXPECT_EQ(uploads, 1);

    int last = static_cast<int>(p.tables.explist.size()) - 1;
    Level(last);
    AddExp(p, 1e36F);
    EXPECT_EQ(pc.level, last);
}

TEST_F(PartnerRules, BlowsFollowTheSkills) {
    UpdateATT(p);
    pc.skilllist[0].id = SwordArt;
    FightLog fight = Fight(pc, {.nick = "鼠", .attack = 12, .defence = 5, .maxHp = 30}, Stakes::CanLose).fight;
    ASSERT_EQ(fight.logvalue.size(), 3U);
    EXPECT_NEAR(fight.logvalue[0].damage, 16.5, 1e-4);
    // The first blow carries the skill. The third is a plain one, attack 20 less defence 5, and
    // 16.5 + 15 is enough for the 30 of the mouse. Its one blow in between does 12 - 10 = 2, which
    // leaves 98.
    EXPECT_EQ(fight.logvalue[2].damage, 15);
    EXPECT_TRUE(fight.thiswin);
    EXPECT_EQ(pc.hp, 98);

    pc.skilllist[0].id = Wrath;
    pc.skilllist[0].level = 10;
    pc.finalHit = 5;
    pc.moreSkill = 2;
    fight = Fight(pc, {.nick = "熊", .defence = 5, .maxHp = 1000}, Stakes::CanLose).fight;
    EXPECT_NEAR(fight.logvalue[0].damage, 462, 0.5);
}

TEST_F(PartnerRules, AFightThatGoesNowhereEndsAfterAHundredRounds) {
    UpdateATT(p);
    pc.maxHp = 1e9F;
    Monster2 wall{.nick = "墙", .defence = 1e9F, .maxHp = 1e9F};
    FightLog lost = Fight(pc, wall, Stakes::CanLose).fight;
    EXPECT_FALSE(lost.thiswin);
    // Two blows a round for a hundred rounds.
    EXPECT_EQ(lost.logvalue.size(), 200U);
    EXPECT_TRUE(Fight(pc, wall, Stakes::CannotLose).fight.thiswin);
}

TEST_F(PartnerRules, StagesOpenInTurnAndBeatenOnesCantBeLost) {
    UpdateATT(p);
    EXPECT_FALSE(FightStage(p, FirstNormal + 1));
    EXPECT_TRUE(FightStage(p, FirstNormal)->fight.thiswin);
    EXPECT_EQ(pc.normalLV, FirstNormal + 1);

    // The stage at the front can be lost, the one behind it can't. Neither fight moves the front.
    pc.normalLV = FirstNormal + 40;
    pc.autoMapBattle = FirstNormal + 39;
    EXPECT_FALSE(FightStage(p, pc.normalLV)->fight.thiswin);
    EXPECT_TRUE(FightStage(p, pc.autoMapBattle)->fight.thiswin);
    EXPECT_EQ(pc.normalLV, FirstNormal + 40);

    // Behind the last stage of the table there is nothing to fight.
    pc.normalLV = p.tables.monsterlist.back().id + 1;
    EXPECT_FALSE(FightStage(p, pc.normalLV));
}

TEST_F(PartnerRules, AfterAThousandWinsFightsPayLessUntilTheSignIn) {
    Level(100);
    pc.dayHitCount = FullyPaidWins;
    pc.log.MaxCard = 1;
    std::vector<double> pay;
    for (int fight = 0; fight < 3; fight++) {
        // With so much saved, a float would swallow a pay of 3. Even a double has steps of about
        // 0.000004 here, hence the tolerance below.
        constexpr double SavedInYears = 2e10;
        pc.lingshi = SavedInYears;
        FightStage(p, FirstNormal);
        pay.push_back(pc.lingshi - SavedInYears);
    }
    EXPECT_THAT(pay, ElementsAre(3, 3, testing::DoubleNear(3 * 0.61, 1e-5)));

    pc.lingshi = 0;
    Sign(p);
    // The second sign-in on the same day pays nothing. It takes a new day to earn the next
    // 100'000.
    Sign(p);
    EXPECT_EQ(pc.lingshi, 600'000);
    EXPECT_EQ(pc.logperson, 1);
    EXPECT_EQ(pc.dayHitCount, 0);
    now += 24 * 3600;
    Sign(p);
    EXPECT_EQ(pc.lingshi, 700'000);
}

TEST_F(PartnerRules, ACopyIsWonOnceAndThenSweptOnceADay) {
    auto gems = [&] { return p.bag.Count(ids::AttackGem) + p.bag.Count(ids::DefenceGem) + p.bag.Count(ids::LifeGem); };
    Level(100);
    // A copy that hasn't been won yet can't be swept and gives no gems.
    Sweep(p, FirstCopy);
    EXPECT_EQ(gems(), 0);
    Invincible();
    EXPECT_EQ(FightStage(p, FirstCopy)->news, "挑战36级副本成功");
    EXPECT_FALSE(FightStage(p, FirstCopy));
    SweepAll(p, Chain::Copy);
    // The sweep of the whole chain already took this copy for today, so the count stays at 6.
    Sweep(p, FirstCopy);
    EXPECT_EQ(ears.tip, "该副本已经扫荡过了");
    EXPECT_EQ(gems(), 6);

    pc.bossLV = FirstBoss + 9;
    SweepAll(p, Chain::Boss);
    EXPECT_EQ(pc.log.clearBOSS.size(), 6U);
    // Each of the six bosses pays one crystal more than the one before, 63 in all.
    EXPECT_EQ(p.bag.Count(ids::Crystal), 8 + 9 + 10 + 11 + 12 + 13);
}

TEST_F(PartnerRules, TheTowerPaysTheRoleAndEndsWithItsTable) {
    auto fragments = [&] { return role->bag.Count(GetItem("6005002", ById)->nickName); };
    Level(100);
    pc.lingshouLV = 9;
    SweepTower(p);
    EXPECT_EQ(ears.tip, "灵兽塔10层以上可扫荡");
    Invincible();
    EXPECT_TRUE(FightFloor(p)->fight.thiswin);
    SweepTower(p);
    SweepTower(p);
    // 3 for the floor he won and 20 for one sweep; the second sweep on the same day adds nothing.
    EXPECT_EQ(fragments(), 3 + 20);
    EXPECT_EQ(pc.killdog, 11);
    pc.lingshouLV = static_cast<int>(p.tables.lingshoulist.size());
    EXPECT_FALSE(FightFloor(p));
}

TEST_F(PartnerRules, TheTowerWaitsForRoomInTheRolesBag) {
    Level(100);
    pc.lingshouLV = 10;
    // Fills the bag with other things and leaves out the tower's own fragments, because a stack of
    // those could take more without needing room.
    for (const Item& item : LoadConfig::instance->library)
        if (role->bag.FreeStacks() > 0 && !item.Id().starts_with("600500"))
            role->bag.itemList.push_back(GetItem(item.Id(), ById));
    ASSERT_EQ(role->bag.FreeStacks(), 0);
    Invincible();
    EXPECT_FALSE(FightFloor(p));
    SweepTower(p);
    EXPECT_THAT(ears.tip, HasSubstr("背包已满"));
    // A sweep refused for lack of room doesn't use up the day.
    EXPECT_FALSE(pc.clearLST);
}

TEST_F(PartnerRules, ABagOfManyWeeksComesBack) {
    InBag(10)->made.assign(EncryptionCode::LongestText, 'x'); // as long as 60,000 pieces
    p.PackBag();
    EXPECT_EQ(Partner(*role, p.tables, ears).bag.equipmentlist.size(), 1U);
}

TEST_F(PartnerRules, TheFirstSeclusionPaysItsWholeCap) {
    pc.vip = 4;
    Level(3);
    // Read before the seclusion ends, since the experience may raise the level and with it maxExp.
    float cap = pc.maxExp * 7;
    EndClosed(p, now);
    EXPECT_THAT(ears.tip, HasSubstr("15小时0分钟"));
    EXPECT_EQ(pc.killoff, 8437);
    EXPECT_EQ(p.bag.equipmentlist.size(), 265U);
    EXPECT_EQ(pc.log.allexp, cap);
    // Ending again after 179 seconds pays nothing and leaves the start time alone. A clock set
    // back moves that time back with it, so the partner needn't wait until the old time comes
    // round again.
    for (std::int64_t later : {179, -100'000}) {
        EndClosed(p, now + later);
        EXPECT_EQ(pc.killoff, 8437);
        EXPECT_EQ(pc.log.closedTime, std::min(now, now + later)) << "a clock that ran ahead costs no later day";
    }
}

TEST_F(PartnerRules, ARedNecklaceGrowsToSixStars) {
    // Works on a copy of the tables, with round numbers that are easy to find again in the
    // results.
    PartnerTables tables = p.tables;
    tables.equiplist[0].attack = 10;
    tables.equiplist[0].defence = 25'000'000;
    Partner smith(*role, tables, ears);
    Piece piece = CreatEquipment(smith, "", 0, 7710);
    EXPECT_EQ(piece->area, "项链");
    EXPECT_EQ(piece->quality, 5);
    EXPECT_NEAR(piece->baseAttack, 37.5, 0.05);
    EXPECT_THAT((std::vector{piece->attack, piece->finalHit, piece->attackPoint, piece->hpPoint, piece->defencePoint,
                             piece->allPoint}),
                testing::Each(testing::Gt(0)));
    // These three are still 0 on the new piece; the stars bring them.
    EXPECT_EQ(piece->defence + piece->maxHp + static_cast<float>(piece->lvReduce), 0);
    AddStar(smith, *piece);
    EXPECT_THAT(ears.toast, HasSubstr("防御25000000"));
    // With the call above this makes seven attempts, and the last finds the piece at its six
    // stars.
    for (int attempt = 0; attempt < 6; attempt++)
        AddStar(smith, *piece);
    EXPECT_EQ(piece->star, 6);
    EXPECT_NEAR(piece->baseAttack, 73.3, 0.05);
    EXPECT_TRUE(piece->defence > 0 && piece->maxHp > 0 && piece->lvReduce > 0);
}

TEST_F(PartnerRules, EachSlotBeginsAtItsRoll) {
    // The first pairs show a border: 1424 is still 短裤, and 1425 is already 铠甲.
    for (auto [roll, area] : {std::pair{1, "短裤"},
                              {1424, "短裤"},
                              {1425, "铠甲"},
                              {2848, "长剑"},
                              {4271, "战靴"},
                              {5417, "玉佩"},
                              {6563, "戒指"},
                              {8854, "项链"},
                              {9999, "战盔"}})
        EXPECT_EQ(CreatEquipment(p, "", 10, roll)->area, area) << roll;
}

TEST_F(PartnerRules, WearingAsksForTheLevelAndGivesTheOldPieceBack) {
    Piece old = InBag(10), high = InBag(110);
    // Lowers the level that is asked for from 110 to 90, so 89 is one too few.
    high->lvReduce = 20;
    Level(89);
    EXPECT_TRUE(UseEquipment(p, old));
    EXPECT_FALSE(UseEquipment(p, high));
    // The old piece is being worn now and can't be sold. Once the other takes its slot, it is back
    // in the bag.
    EXPECT_FALSE(SellEquipment(p, old));
    Level(90);
    EXPECT_TRUE(UseEquipment(p, high));
    EXPECT_THAT(p.bag.equipmentlist, ElementsAre(old));
}

TEST_F(PartnerRules, SalvageSparesWhatIsLocked) {
    InBag(190);
    InBag(490);
    Piece kept = InBag(500);
    kept->lockItem = true;
    Clear(p, BestQuality);
    EXPECT_FALSE(SellEquipment(p, kept));
    // Paid for the two unlocked pieces together.
    EXPECT_EQ(pc.lingshi, 3400);
    EXPECT_EQ(p.bag.Count(ids::StarStone), 5);
    EXPECT_THAT(p.bag.equipmentlist, ElementsAre(kept));
}

TEST_F(PartnerRules, ReforgingWantsOneStoneMoreThanItTakes) {
    Level(460);
    Piece low = InBag(480), piece = InBag(490, 5418);
    // Three stones are the price, but a fourth must be there: 3 are refused, and 4 leave 1. The
    // reforged piece keeps its slot, gains ten levels and stands last in the bag.
    p.bag.AddItem(ids::ReforgeStone, 3);
    EXPECT_FALSE(Reforge(p, piece));
    p.bag.AddItem(ids::ReforgeStone, 1);
    EXPECT_FALSE(Reforge(p, low));
    piece->lockItem = true;
    EXPECT_FALSE(Reforge(p, piece));
    piece->lockItem = false;
    ASSERT_TRUE(Reforge(p, piece));
    EXPECT_EQ(p.bag.Count(ids::ReforgeStone), 1);
    EXPECT_EQ(p.bag.equipmentlist.back()->level, 500);
    EXPECT_EQ(p.bag.equipmentlist.back()->area, "玉佩");
}

// A late partner fights in places so far above its level that it can hardly wear anything it finds there.
TEST_F(PartnerRules, LateReforgedArmourWithALowerLevelCanBeWornAtOnce) {
    p.bag.AddItem(ids::ReforgeStone, 100'000);
    for (int level = 460; level <= 1000; level++) {
        Level(level);
        // Repeats until a reforged piece comes out with a lowered level, as not each one does. The
        // 100'000 stones allow about 60 attempts for each of the 541 levels.
        do
            ASSERT_TRUE(Reforge(p, InBag(1090)));
        while (p.bag.equipmentlist.back()->lvReduce == 0);
        EXPECT_TRUE(MayWear(pc, *p.bag.equipmentlist.back())) << level;
    }
}

TEST_F(PartnerRules, StarsArePaidForAndNeverFree) {
    Level(200);
    Piece piece = InBag(490);
    piece->star = 3;
    // One stone short of the 75 that the fourth star costs. Paying exactly 75 removes the entry
    // from the bag, rather than leaving it at zero.
    p.bag.AddItem(ids::StarStone, 74);
    EXPECT_FALSE(UpStar(p, piece));
    EXPECT_FALSE(UpStar(p, InBag(190)));
    EXPECT_FALSE(UpStar(p, InBag(50)));
    p.bag.AddItem(ids::StarStone, 1);
    EXPECT_TRUE(UpStar(p, piece));
    EXPECT_FALSE(p.bag.GetBagItem(ids::StarStone));
}

TEST_F(PartnerRules, TheFirstEightAttemptsSucceedAndBlessingsKeepTheirWord) {
    Level(80);
    int& enhancement = pc.strongList[0];
    for (const char* id : {ids::StrengthenStone, "50102", "50116", "50110"})
        p.bag.AddItem(id, 100);
    for (int attempt = 0; attempt < 8; attempt++)
        Enhance(p, 0, "");
    EXPECT_EQ(enhancement, 8);
    // A blessing is refused outside its range: this one does nothing at 8, but takes 29 to the
    // top. "50116" works once here and reports that it was the last time.
    EXPECT_EQ(Enhance(p, 0, "50110"), Attempt::Refused);
    EXPECT_EQ(Enhance(p, 0, "50116"), Attempt::Last);
    EXPECT_EQ(Enhance(p, 0, "50116"), Attempt::Refused);

    std::ranges::fill(pc.fo, 9999);
    for (int attempt = 0; attempt < 30; attempt++)
        Enhance(p, 0, "50102");
    EXPECT_EQ(enhancement, 20);
    // Without a blessing, failures take levels away, but not below the last level before
    // LevelLossFrom.
    for (int attempt = 0; attempt < 50; attempt++)
        Enhance(p, 0, "");
    EXPECT_EQ(enhancement, LevelLossFrom - 1);

    enhancement = 29;
    EXPECT_EQ(Enhance(p, 0, "50110"), Attempt::Last);
    EXPECT_EQ(Enhance(p, 0, "50110"), Attempt::Refused);
    EXPECT_EQ(enhancement, HighestEnhancement);
}

TEST_F(PartnerRules, GemsGoInAndOutWithoutLoss) {
    Level(200);
    float bare = pc.attack;
    p.bag.AddItem("90102", 9);
    p.bag.AddItem("90303", 1);
    OneKeySet(p, 3);
    EXPECT_EQ(pc.gemList[3].gem1id, "90303");
    EXPECT_FALSE(HoldsGem(pc.gemList[3], FirstEvilHole));
    // Five of the nine gems went into the slot next to the single "90303", and the evil hole
    // stayed empty.
    EXPECT_EQ(pc.attack, bare + 5 * CatalogueItem("90102").att);
    // Putting a gem into a filled hole hands the old one back to the bag.
    SetGem(p, 3, 1, "90102");
    EXPECT_EQ(p.bag.Count("90303"), 1);
    OneKeyRemove(p, 3);
    EXPECT_EQ(p.bag.Count("90102"), 9);

    p.bag.AddItem(ids::ConversionCharm, 1);
    for (int twice = 0; twice < 2; twice++)
        ConvertGem(p, CatalogueItem("90102"), "生命宝石");
    MergeGem(p, 2);
    // The one charm pays for one conversion, so 8 gems are left. Three merge into one: 8 gives 2
    // of the next grade, with 2 over.
    EXPECT_THAT((std::vector{p.bag.Count("90102"), p.bag.Count("90103"), p.bag.Count("90302")}), ElementsAre(2, 2, 1));
}

TEST_F(PartnerRules, ABookTakesTheWeakestSlotAndSkillsEndAtTheirCap) {
    for (auto [slot, level] : {std::pair{1U, 4}, {2U, 2}, {3U, 2}, {4U, 9}})
        pc.skilllist[slot].level = level;
    pc.skilllist[0].id = Frenzy;
    Learn(p, Wrath);
    // Slots 2 and 3 are equally weak at level 2, and the first of them is taken.
    ASSERT_EQ(pc.skilllist[2].id, Wrath);
    for (SkillInfo& skill : pc.skilllist)
        skill.id = Frenzy;
    p.bag.AddItem(Wrath, 1);
    UseProp(p, Wrath);
    EXPECT_EQ(pc.skilllist[0].id, Wrath) << "no slot is free, and the first gives way";
    EXPECT_EQ(p.bag.Count(Wrath), 0);

    for (auto [level, cost] : {std::pair{1, 10}, {20, 1010}, {21, 1300}})
        EXPECT_EQ(SkillCost({.id = Wrath, .level = level}), cost);
    pc.skilllist[2] = {.id = Wrath, .level = 29};
    p.bag.AddItem("62132", 10'000);
    RaiseSkill(p, 2);
    RaiseSkill(p, 2);
    EXPECT_EQ(ears.tip, "该技能已经达到满级");
    // From level 21 on, each level costs 300 more, so the step from 29 costs 1300 + 8 * 300 =
    // 3700. The second call finds the skill at its cap and takes nothing.
    EXPECT_EQ(p.bag.Count("62132"), 10'000 - 3700);
}

TEST_F(PartnerRules, AnAdvanceNeedsAJobALevelAndVouchers) {
    pc.jobQuality = 3;
    Level(250);
    p.bag.AddItem(ids::JobVoucher, 40);
    AdvanceJob(p);
    EXPECT_THAT(ears.tip, HasSubstr("你还没有职业"));
    pc.jobs = DragonSpeaker;
    AdvanceJob(p);
    AdvanceJob(p);
    EXPECT_EQ(GetJobStr(pc), "龙：风行者");
    // The three calls take 18 vouchers together.
    EXPECT_EQ(p.bag.Count(ids::JobVoucher), 22);
}

TEST_F(PartnerRules, MembershipRankAndTreasureStopWhereTheyMust) {
    pc.lingshi = 6'000'000;
    BuyMembership(p, 0);
    BuyMembership(p, 0); // a second answer to the same question
    EXPECT_EQ(pc.lingshi, 5'000'000);
    // Leaves one less than the 5'000'000 that the next membership costs.
    pc.lingshi--;
    BuyMembership(p, 1);
    EXPECT_EQ(pc.vip, 1);

    // More than 32 bits can hold, so the counts have to be kept in a wider type.
    pc.killdog = pc.killoff = 5'000'000'000;
    pc.equipList[TreasureSlot] = CreatArtifact(p);
    p.bag.AddItem(ids::Crystal, 5'000'000'000);
    for (int press = 0; press < 120; press++) {
        Promote(p);
        RaiseTreasure(p);
    }
    EXPECT_EQ(pc.joblv + 1, std::ssize(p.tables.joblist));
    EXPECT_EQ(pc.equipList[TreasureSlot]->nick, "封神榜");
    // Plenty is left, so it was the end of the tables that stopped the rise and not a lack of
    // crystals.
    EXPECT_GT(p.bag.Count(ids::Crystal), 4'000'000'000);
    EXPECT_EQ(ears.tip, AtTheTop);
}

TEST_F(PartnerRules, TheShopSellsThingsFromTheLevelsThatTheTextsName) {
    for (auto [id, level] : {std::pair{ids::AttackGem, 15},
                             {ids::ConversionCharm, 15},
                             {SwordArt, 25},
                             {ids::Crystal, 60},
                             {ids::StrengthenStone, 80},
                             {"50102", 80},
                             {ids::JobVoucher, 100},
                             {ids::ReforgeStone, 180}})
        for (int before : {1, 0}) {
            Level(level - before);
            auto goods = GoodsOn(p, id == ids::AttackGem ? Shelf::Gems : Shelf::Others);
            EXPECT_EQ(Has(goods, &CatalogueItem(id)), before == 0) << id;
        }
}

TEST_F(PartnerRules, TheRareBooksAreSoldOnce) {
    const Item2& book = CatalogueItem(Wrath);
    Level(61);
    pc.lingshi = 1e8F;
    // The bar must be passed, not just met: 300 is refused and 301 will do.
    pc.log.allRMB = 300;
    Buy(p, book, 1);
    EXPECT_EQ(p.bag.Count(Wrath), 0);
    pc.log.allRMB = 301;
    // Ten at once are refused, the next order is filled, and the third is refused because the book
    // has been sold. Using the book up doesn't open the sale again, so its price is paid once.
    for (int count : {10, 1, 1})
        Buy(p, book, count);
    EXPECT_EQ(p.bag.Count(Wrath), 1);
    UseProp(p, Wrath);
    Buy(p, book, 1);
    EXPECT_EQ(pc.lingshi, 1e8F - static_cast<float>(book.LSprice));

    Level(400);
    Buy(p, CatalogueItem("90109"), 100); // more than 32 bits hold
    EXPECT_EQ(p.bag.Count("90109"), 0);
}

TEST_F(PartnerRules, ARefusedItemIsKept) {
    constexpr auto Pill = "64110", GoldCard = "66021";
    Level(60);
    p.bag.AddItem(Pill, 3);
    p.bag.AddItem(GoldCard, 2);
    role->log->signlist = {"1", "2"};
    UseProp(p, Pill);
    role->log->signlist = {"1", "2", "3", "4"};
    // The first pill strikes "2" from the list, and the second is refused and kept. Of the two
    // cards one is used. With the pill refused earlier, 2 of 3 pills remain.
    for (const char* id : {Pill, Pill, GoldCard, GoldCard})
        UseProp(p, id);
    EXPECT_THAT(role->log->signlist, ElementsAre("1", "3", "4"));
    EXPECT_EQ(p.bag.Count(Pill), 2);
    EXPECT_EQ(p.bag.Count(GoldCard), 1);
    EXPECT_EQ(pc.lingshi, 1'800'000);
}

TEST_F(PartnerRules, NobodyPaysForWhatThePartnerHasAlready) {
    constexpr auto DragonsProof = "64107";
    Level(100);
    // Of ten presses, the first one or the first five have an effect. The others must leave the
    // items in the bag.
    for (auto [id, useful] : {std::pair{DragonsProof, 1}, {SwordArt, 5}}) {
        p.bag.AddItem(id, 10);
        for (int press = 0; press < 10; press++)
            UseProp(p, id);
        EXPECT_EQ(p.bag.Count(id), 10 - useful) << id;
        EXPECT_THAT(ears.tip, HasSubstr("已经"));
    }
    p.bag.AddItem(ids::JobVoucher, 2);
    EXPECT_TRUE(SelectJob(p, Mage));
    EXPECT_FALSE(SelectJob(p, Mage));
    EXPECT_EQ(p.bag.Count(ids::JobVoucher), 1);
}

TEST_F(PartnerRules, EverySpeedItemOfTheCatalogueHurries) {
    int items = 0;
    for (const Item2& item : LoadConfig::instance->itemlist)
        if (IsSpeedItem(item)) {
            p.bag.AddItem(item.id, 1);
            EXPECT_GT(UseProp(p, item.id).speed, 1) << item.nick;
            items++;
        }
    // Guards the loop itself: without this count it would pass even if no item were taken for a
    // speed item.
    EXPECT_EQ(items, 15);
}

}
}
