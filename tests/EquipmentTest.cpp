/*
 * Tests how equipment is made, valued and counted in a role's power, and how monsters are
 * strengthened. The fixture writes a small table of its own and then loads it, so expected numbers
 * can be worked out by hand from its columns. One test puts further tables beside it and loads
 * again before it acts. Where chance plays a part, a test repeats the call many times and checks
 * bounds; elsewhere it compares with fixed values.
 */
#include "Rules.h"

namespace {

class EquipmentTest : public Rules {
protected:
    EquipmentTest() {
        Columns line = {{2, "精铁"}, {3, "100"}, {4, "50.9"}, {5, "500"}, {6, "6"}, {7, "10"}};
        // Columns 8 to 18 hold ten times their own number, so a value tells its source: 80 comes
        // from column 8.
        for (int column = 8; column <= 18; column++)
            line[column] = std::to_string(column * 10);
        // The same line goes into all four rows, so a test's numbers don't depend on which of them
        // is read.
        for (int row : {1, 20, 26, 36})
            PutRow("Config/Equipment", row, Row(19, line));
        Load();
    }
};

}

TEST_F(EquipmentTest, NothingIsMadeBelowLevelTen) {
    EXPECT_FALSE(Equipment::CreatEquipment(0, 9));
    // A high level may give nothing as well, so callers have to be ready for an empty result.
    EXPECT_FALSE(Equipment::CreatEquipment(0, 300));
    EXPECT_TRUE(Equipment::CreatEquipment(0, 19));
}

TEST_F(EquipmentTest, ADivinePieceHasAllStarsAndAffixes) {
    for (int i = 0; i < 50; i++) {
        auto ring = Equipment::CreatEquipment(0, 205, "", 0, true);
        EXPECT_EQ(ring->level, 205);
        EXPECT_EQ(ring->Stars(), 9);
        EXPECT_EQ(ring->quality, 1.28f * 1.05f);
        // The 100 is column 3. These are exact comparisons of floats, so the factors stand in the
        // order that gives the same rounding.
        EXPECT_EQ(ring->baseAttack, 100 * ring->quality * 1.67f);
        for (float value : {ring->attack2, ring->hitRate, ring->crit, ring->strongPoint, ring->staminaPoint,
                            ring->healthPoint, ring->bodyPoint, ring->allPoint})
            EXPECT_GT(value, 0);
    }
}

TEST_F(EquipmentTest, APieceKeepsAtLeastOneAffixAndOnePoint) {
    // Starts above the eight values that are counted below, so the first piece already replaces
    // it.
    int fewest = 99;
    for (int i = 0; i < 3000; i++) {
        auto armour = Equipment::CreatEquipment(5, 10);
        int affixes = (armour->defence2 > 0) + (armour->maxHp2 > 0) + (armour->dodge > 0);
        int points = (armour->strongPoint > 0) + (armour->staminaPoint > 0) + (armour->healthPoint > 0) +
                     (armour->bodyPoint > 0) + (armour->allPoint > 0);
        ASSERT_GE(affixes, 1);
        ASSERT_GE(points, 1);
        ASSERT_EQ(armour->attack2, 0);
        fewest = std::min(fewest, affixes + points);
    }
    // The least allowed, one affix and one point, must really turn up among the 3000 pieces. A
    // rule that always gave more would fail here.
    EXPECT_EQ(fewest, 2);
}

TEST_F(EquipmentTest, GoodMaterialsMakeStars) {
    // The fourth argument, 2 to 5 here, is the least number of stars that must come out.
    for (auto [materials, fewest] : {std::pair{2, 2}, {3, 3}, {4, 4}, {5, 5}})
        for (int i = 0; i < 500; i++)
            ASSERT_GE(Equipment::CreatEquipment(1, 10, "", materials)->Stars(), fewest);
    // With 700 in the place where the loop above passes 2 to 5, the piece takes that as its level,
    // and the 360 doesn't count.
    auto tier = Equipment::CreatEquipment(5, 360, "Zorvane", 700);
    EXPECT_EQ(tier->level, 700);
    EXPECT_EQ(tier->nickName, "精铁铠甲");
    EXPECT_EQ(tier->madein, "Zorvane");
}

TEST_F(EquipmentTest, AGiftHasFixedValuesAndGoesIntoTheBag) {
    auto sword = Equipment::Customized(2, 260);
    // Compares pointers: the bag holds the very piece that was returned, so a change to one is a
    // change to the other.
    EXPECT_EQ(bag.equipmentList, (std::vector{sword}));
    EXPECT_EQ(sword->level, 0);
    EXPECT_EQ(sword->IntensifyAttack(), 400);
    EXPECT_EQ(sword->attack2, 80);
    auto armour = Equipment::Customized(5, 260);
    // Column 4 says 50.9, but the value is worked out from 50: the fraction is dropped first.
    EXPECT_EQ(armour->IntensifyDefence(), 50 * 2.57f);
    EXPECT_NE(armour->id, sword->id);
}

TEST_F(EquipmentTest, ABlessingsBonusAndPriceGrowWithItsLevel) {
    Equipment piece;
    // Each level adds 0.01 more than the one before it: 0.30, 0.31, 0.32 and 0.33 make 1.26 at
    // level 4.
    for (auto [level, share] : {std::pair{0, 0.f}, {1, 0.3f}, {2, 0.61f}, {3, 0.93f}, {4, 1.26f}}) {
        piece.SetOrgan(level);
        EXPECT_FLOAT_EQ(piece.GetOrgan(), share);
    }
    // At the pace of the first levels 501 would give about 1,403, so more than 700,000 shows that
    // later steps are far larger. From 501 at the latest the share stops growing, as 900 gives the
    // same.
    piece.SetOrgan(501);
    float most = piece.GetOrgan();
    piece.SetOrgan(900);
    EXPECT_EQ(piece.GetOrgan(), most);
    EXPECT_GT(most, 700000);

    // Both values fit 0.01 for each level and 0.0001 for each pair of levels: 0.03 + 3 * 0.0001,
    // and 0.2 + 190 * 0.0001.
    EXPECT_FLOAT_EQ(Equipment::GetAdder(3), 0.0303f);
    EXPECT_FLOAT_EQ(Equipment::GetAdder(20), 0.219f);
    for (auto [level, stones] : {std::pair{0, 61}, {10, 84}, {50, 315}, {100, 1635}})
        EXPECT_EQ(Equipment::ReduceStone(level), stones);
}

TEST_F(EquipmentTest, GemsCountInAPiecesPowerWhileItIsWorn) {
    Equipment piece;
    piece.madeType = 2;
    // The gem lies in the role's list for this made type and not in the piece. That is why the
    // same piece is worth nothing in the bag and 297 on the body.
    Item& gem = role->HoleList(2)[1];
    gem.nickName = "五级攻击宝石";
    gem.hole1 = 1000;
    role->heart9.SetCurrentLevel(10);
    piece.GetCe(ItemState::Knapsack);
    EXPECT_EQ(piece.ce, 0);
    piece.GetCe(ItemState::OnBody);
    EXPECT_FLOAT_EQ(piece.ce, 297);
}

TEST_F(EquipmentTest, TheRolesOwnPiecesFollowItsProgress) {
    Columns line = {{0, "5"}, {2, "木剑"}, {8, "100"}};
    PutRow("Config/Special_Base", 2, Row(34, line));
    for (auto [row, name] : {std::pair{2, "飞刀"}, {4, "银针"}, {11, "飞镖"}, {12, "布衣"}, {22, "灰马"}, {30, "白马"}})
        PutRow("Config/Special_Base2", row, Row(34, {{2, name}, {3, std::to_string(row)}, {12, "100"}, {14, "10"}}));
    // The new rows take effect with this second load.
    Load();

    role->artifact = Rebirth::Four;
    role->artifact2 = Rebirth::Three;
    // Stands in the first place to show what the flag does: false leaves the piece there, true
    // clears it away.
    role->equipmentlist[0] = std::make_shared<Equipment>();
    role->BaseEquipmentInit(false);
    EXPECT_TRUE(role->equipmentlist[0]);
    // The two rebirths differ on purpose, so that a mix-up shows: the name carries +3 while the
    // piece has four stars.
    EXPECT_EQ(role->equipmentlist[10]->nickName, "+3木剑");
    EXPECT_FLOAT_EQ(role->equipmentlist[10]->attack2, 986);
    EXPECT_EQ(role->equipmentlist[10]->Stars(), 4);
    role->BaseEquipmentInit(true);
    EXPECT_FALSE(role->equipmentlist[0]);

    role->BaseArmor(9);
    EXPECT_FALSE(role->equipmentlist[8]);
    role->BaseArmor(10);
    EXPECT_EQ(role->equipmentlist[8]->nickName, "布衣");
    role->BaseMounts(95);
    EXPECT_EQ(role->equipmentlist[9]->nickName, "+9灰马");
    EXPECT_EQ(role->equipmentlist[9]->attack2, 30);
    EXPECT_EQ(role->equipmentlist[9]->strongPoint, 10);
    role->BaseHiddenWeapon(250);
    EXPECT_EQ(role->equipmentlist[11]->nickName, "+5银针");
    EXPECT_FLOAT_EQ(role->equipmentlist[11]->maxHp2, 275);
    role->BaseHiddenWeapon(1500);
    // None of the rows written above has this name, so at 1500 the piece doesn't come from them.
    EXPECT_EQ(role->equipmentlist[11]->nickName, "火龙镖");
    EXPECT_EQ(role->equipmentlist[11]->Stars(), 0);
}

TEST_F(EquipmentTest, AStrengthenedMonsterShowsItAndPaysMore) {
    Monster monster;
    monster.nickName = "野狼";
    monster.attack2 = monster.maxHp2 = 100;
    monster.SetExp(10);
    monster.SetGold(10);
    // Exp goes from 10 to 15 with true here, while the later call with false leaves it at 15. The
    // name collects a mark from both calls.
    monster.StrengthenAttack(MonsterStrength::Commonly, true);
    EXPECT_EQ(monster.nickName, "野狼【攻】");
    EXPECT_EQ(monster.attack2, 750);
    EXPECT_EQ(monster.Exp(), 15);
    monster.StrengthenHp(MonsterStrength::EVIL, false);
    EXPECT_EQ(monster.nickName, "野狼【攻】[强体]");
    EXPECT_FLOAT_EQ(monster.hp, 1605);
    EXPECT_EQ(monster.Exp(), 15);
    monster.StrengthenExp(MonsterStrength::Normal);
    EXPECT_FLOAT_EQ(monster.Exp(), 90);
    EXPECT_FLOAT_EQ(monster.Gold(), 12);
}
