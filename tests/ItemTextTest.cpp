/*
 * Checks the texts that describe a piece of equipment or a stack of items, down to colours and
 * line breaks. Piece makes a bare piece with a name, a slot and a quality, and a test adds the
 * values whose lines it wants to see. TextOf also reads the role: worn gems, worn pieces and the
 * role's own levels change what is told about a piece that is merely looked at.
 */
#include "inventory/ItemText.h"
#include "engine/Strings.h"
#include "tests/Rules.h"

namespace {

class ItemTextTest : public Rules {
protected:
    Equipment Piece(const std::string& name, int slot) {
        Equipment piece;
        piece.nickName = name;
        piece.id = name;
        piece.type = "戒指";
        piece.madeType = static_cast<float>(slot);
        // Called for what it does to the piece, as the result is not used. The 3 shows up as three
        // filled stars.
        piece.GetQualityName(3);
        return piece;
    }
};

}

TEST_F(ItemTextTest, APieceHasALineForEachValueItHas) {
    Equipment ring = Piece("戒指", 0);
    ring.intensifyLV = 12;
    ring.level = 20;
    // 亿 is 1e8, so 3e9 reads as 30亿. The 7.9 below is cut to 7 and not rounded, and values left at
    // zero get no line.
    ring.SetIntensifyAttack(3e9F);
    ring.crit = 7.9F;
    ring.strongPoint = 5;
    EXPECT_EQ(TextOf(ring, ItemState::Knapsack), "  +12<color=#00ff00> 戒指</color>\n"
                                                 "★★★☆☆☆☆☆☆\n"
                                                 "等级需求:20\n"
                                                 "类别:戒指[攻击]\n"
                                                 "<color=#00ff00>基础攻击  +30亿</color>\n"
                                                 "<color=#6495edff>暴击  +7</color>\n"
                                                 "<color=#ccff00ff>力量  +5</color>\n"
                                                 "评分：8.1亿\n");
}

TEST_F(ItemTextTest, OnlyWornPiecesTellTheirGems) {
    Equipment ring = Piece("戒指", 0);
    ring.level = 30;
    // Holes count from 0 here and from 1 in the text, so this gem appears at 孔3.
    Item& gem = role->HoleList(0)[2];
    gem.nickName = "攻击宝石";
    gem.use = true;
    EXPECT_TRUE(
        Contains(TextOf(ring, ItemState::OnBody), "孔1:空\n孔2:空\n孔3:<color=white>攻击宝石</color>\n孔4:空\n"));
    EXPECT_FALSE(Contains(TextOf(ring, ItemState::Knapsack), "孔"));
    EXPECT_FALSE(Contains(TextOf(ring, ItemState::OnBody, PieceView::Preview), "孔"));
}

TEST_F(ItemTextTest, BlessingRaisesPointsOfHighGodPiecesAndAccessories) {
    Equipment helmet = Piece("神の盔", 6);
    helmet.SetOrgan(10);
    helmet.strongPoint = 100;
    // The heading is there at both levels, but the added points begin above 250, so 250 itself
    // must not show them.
    for (float level : {250.F, 251.F}) {
        helmet.level = level;
        std::string text = TextOf(helmet, ItemState::Knapsack);
        EXPECT_TRUE(Contains(text, "10阶神佑加成:")) << text;
        EXPECT_EQ(Contains(text, "力量  +100</color><color=#66ccff> +"), level > 250) << text;
    }

    Equipment mount = Piece("马", 9);
    mount.strongPoint = 100;
    EXPECT_TRUE(Contains(TextOf(mount, ItemState::Knapsack), "0阶共鸣加成:<color=#66ccff>0.00%"));
    // The mount takes its bonus from what the role wears: with nothing worn it is 0.00%, and with
    // the helmet blessed to 10 its 100 points gain 10.
    role->equipmentlist[6] = std::make_shared<Equipment>(helmet);
    role->equipmentlist[6]->use = true;
    EXPECT_TRUE(Contains(TextOf(mount, ItemState::Knapsack), "力量  +100</color><color=#66ccff> +10</color>"));
}

TEST_F(ItemTextTest, AccessoriesNameThePriceOfTheNextLevel) {
    role->equipmentlist[8] = std::make_shared<Equipment>();
    Equipment coat = Piece("衣", 8), weapon = Piece("宝", 10);
    for (auto [level, line] : std::vector<std::pair<float, std::string>>{
             {0, "龙鳞</color>*12\n"}, {50, "*38\n"}, {100, "*123\n"}, {101, "*100\n"}, {2e9F, "已经升至顶级\n"}}) {
        // The price follows the level of the piece worn in slot 8 and not that of coat, which
        // stays the same in each pass.
        role->equipmentlist[8]->level = level;
        EXPECT_TRUE(Contains(TextOf(coat, ItemState::Knapsack), line)) << level;
    }
    role->level = 90;
    for (auto [high, line] :
         std::vector<std::pair<int, std::string>>{{0, "*100\n"}, {12, "*900\n"}, {120, "已经升至顶级\n"}}) {
        // For slot 10 the price comes from the role's two artifact ranks. The first stays at Nine
        // while the second decides between a price and the top.
        role->artifact = Rebirth::Nine;
        role->artifact2 = static_cast<Rebirth>(high);
        EXPECT_TRUE(Contains(TextOf(weapon, ItemState::Knapsack), line)) << high;
    }
}

TEST_F(ItemTextTest, AStackTellsItsKindPriceAndUse) {
    Item item;
    item.nickName = "面包";
    item.quality = 1;
    item.typeIntroduce = "食物";
    item.SetYBprice(100);
    // The catalogue writes a line break as a backslash and an n, which the text must turn into a
    // real one.
    item.introduce = "恢复精力\\n很香";
    EXPECT_EQ(TextOf(item),
              "<color=#808a87>面包</color>\n类别:食物\n<color=#ffffffff>元宝价格:100</color>\n恢复精力\n很香\n");
    role->mo->HJBC = 12; // 玄灵丹 bought
    // The name decides the currency, though the amount is set through SetYBprice. For 玄灵丹 the
    // number already bought decides the amount as well, and the 100 is ignored.
    for (auto [name, price] :
         {std::pair{"龙纹黑金", "魔币价格:100"}, {"圣器碎片", "灵石价格:100"}, {"玄灵丹", "魔币价格:25000"}}) {
        item.nickName = name;
        EXPECT_TRUE(Contains(TextOf(item), price)) << name;
    }
    item.nickName = "卷轴·强化转移";
    EXPECT_EQ(TextOf(item), "此道具已经作废\n当前版本已经没有用途");
}
