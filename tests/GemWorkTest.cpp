/*
 * Tries the gem rules on one role: setting gems into holes and taking them out, swapping whole
 * presets, buying, composing, changing elements and forging. The tests stock the bag or the
 * points, call the gem functions, then read back holes, bag, points and messages. What one step
 * leaves behind is the start of the next, so the lines within a test can't be reordered freely.
 * Many amounts come in pairs, one unit short and then just enough.
 */
#include "equipment/Elements.h"
#include "equipment/GemMerchant.h"
#include "equipment/GemPresets.h"
#include "equipment/HighGems.h"
#include "equipment/Inlay.h"
#include "tests/Smithy.h"

namespace {
class GemWork : public Smithy {
protected:
    static Item Gem(const char* name) { return *GetItem(name, ByName); }
    // A blank follows each name, the last one too, so the expected strings end in one. The order
    // of the offer is compared as well.
    static std::string Offered(int slot) {
        std::string names;
        for (const auto& stack : GemsThatFit(slot))
            names += stack->nickName + " ";
        return names;
    }
    double Points() { return role->log->GemstoneScore(); }
};
}

TEST_F(GemWork, ASlotTakesItsOwnKindsAndOnePairAtMost) {
    for (const char* gem : {"五级攻击宝石", "七级命中宝石", "六级防御宝石", "五级暴击宝石"})
        Hold(gem, 9);
    EXPECT_EQ(Offered(Equipment::Boots), "六级防御宝石 ");
    EXPECT_EQ(Offered(Equipment::Necklace), "七级命中宝石 六级防御宝石 五级攻击宝石 五级暴击宝石 ");
    InlayGem(0, Gem("五级攻击宝石"));
    InlayGem(0, Gem("七级命中宝石"));
    EXPECT_EQ(Offered(0), "七级命中宝石 五级攻击宝石 五级暴击宝石 ");
    InlayGem(0, Gem("五级攻击宝石"));
    EXPECT_EQ(Offered(0), "五级暴击宝石 ");
    // Two attack gems and one hit gem are set by now. Another hit gem would make a second pair and
    // another attack gem a third of its kind, so the last hole is left to the critical gem.
    EXPECT_FALSE(InlayGem(0, Gem("七级命中宝石")));
    EXPECT_TRUE(InlayGem(0, Gem("五级暴击宝石")));
    EXPECT_FALSE(HasFreeHole(0));
    EXPECT_EQ(Held("五级攻击宝石"), 7);
    // Four gems went in, two attack, one hit and one critical; the refused one adds no
    // calculation.
    EXPECT_EQ(calculations, 4);
}

TEST_F(GemWork, NoGemIsSetThatTheRoleLacksOrMayNotUse) {
    // Gem gives a description of the item, not a stack in the bag, so the role still holds none.
    EXPECT_FALSE(InlayGem(0, Gem("五级攻击宝石")));
    Hold("攻击宝石[神]", 1);
    role->level = 279;
    EXPECT_FALSE(InlayGem(0, Gem("攻击宝石[神]")));
    EXPECT_FALSE(role->HoleList(0)[0].use);
    role->level = 280;
    EXPECT_TRUE(InlayGem(0, *bag.FindItem("攻击宝石[神]")));
    EXPECT_EQ(role->HoleList(0)[0].nickName, "攻击宝石[神]");
}

TEST_F(GemWork, GemsStayInTheirHolesWhileTheBagIsFull) {
    InlaySectGems(*role, 5);
    LeaveNoRoom();
    EXPECT_FALSE(TakeOutGem(0, 1));
    EXPECT_FALSE(TakeOutAllGems());
    // 48 gems at 4234 each make 203,232, so the full price shows that neither refused call removed
    // a gem.
    EXPECT_EQ(CalculationPrice(GemsOf(*role)), 48 * 4234);

    role->log->maxItemBagCount = 50;
    EXPECT_TRUE(TakeOutGem(0, 1));
    EXPECT_TRUE(HasFreeHole(0));
    EXPECT_TRUE(TakeOutAllGems());
    double gems = 0;
    for (const auto& stack : bag.itemList)
        gems += stack->Count();
    // One gem came out singly and 47 with the rest; together they are the 48 set at the start.
    EXPECT_EQ(gems, 48);
    EXPECT_EQ(CalculationPrice(GemsOf(*role)), 0);
    EXPECT_FALSE(TakeOutGem(0, 1));
    EXPECT_FALSE(TakeOutGems(0));
}

TEST_F(GemWork, APresetIsPaidInPointsAndPaysBackInGems) {
    EXPECT_TRUE(GetCode().empty());
    role->art = Art::ShaoLin;
    InlaySectGems(*role, 5);
    EXPECT_EQ(GetCode()[2].name, "少林-常规7级宝石");
    EXPECT_FALSE(PastGem(5));
    EXPECT_TRUE(Said("不在服务范围内"));

    // One point short of the price is refused; the exact amount passes and leaves 0.
    role->log->SetGemstoneScore(4'190'207);
    EXPECT_FALSE(PastGem(7));
    role->log->SetGemstoneScore(4'190'208);
    EXPECT_TRUE(PastGem(7));
    EXPECT_EQ(Points(), 0);
    EXPECT_EQ(role->HoleList(0)[1].Id(), "9018007");

    LeaveNoRoom();
    EXPECT_FALSE(PastGem(5));
    role->log->maxItemBagCount = 50;
    EXPECT_TRUE(PastGem(5));
    EXPECT_EQ(Held("九级体力宝石"), 1);
    EXPECT_TRUE(Said("其中190.2万为转换费用"));
    // The returned gem is worth 2,288,261. The other 1,901,947 of the 4,190,208 is the conversion
    // cost, which the message rounds to 190.2万.
    EXPECT_EQ(4'190'208 - Gem("九级体力宝石").YBprice(), 1'901'947);
}

TEST_F(GemWork, TheMerchantWantsMorePointsThanThePrice) {
    role->log->SetGemstoneScore(198'980);
    EXPECT_FALSE(BuyGems(Gem("六级攻击宝石"), 10));
    EXPECT_TRUE(Said("还差1积分"));
    // The price is 198,980, but holding just that is refused: one point has to remain after
    // paying.
    role->log->SetGemstoneScore(198'981);
    EXPECT_TRUE(BuyGems(Gem("六级攻击宝石"), 10));
    EXPECT_EQ(Points(), 1);
    EXPECT_EQ(Held("六级攻击宝石"), 10);

    // Plenty of points, so that the 元宝 decide alone: 100,000 is the price and 100,001 is needed.
    role->log->SetGemstoneScore(2e9);
    role->SetyB(100'000);
    EXPECT_FALSE(BuyGems(Gem("攻击宝石[鸿蒙]"), 10));
    EXPECT_TRUE(Said("还差1元宝"));
    role->SetyB(100'001);
    EXPECT_TRUE(BuyGems(Gem("攻击宝石[鸿蒙]"), 10));
    EXPECT_EQ(role->yB(), 1);
}

TEST_F(GemWork, TheMerchantsHighestGemsTakeFiveOfAnyKindBelow) {
    role->log->SetGemstoneScore(2);
    Hold("星河紫砂", 2);
    Hold("力量宝石[神]", 3);
    Hold("体力宝石[神]", 4);
    AskForGems(Gem("攻击宝石[皇]"), 1);
    EXPECT_TRUE(Said("280级"));
    // Ten are asked for but one is handed over, as seven lower gems hold five only once. All 3 of
    // the first stack go, then 2 of the 4 in the second, plus one 星河紫砂.
    EXPECT_TRUE(BuyGems(Gem("攻击宝石[皇]"), 10));
    EXPECT_EQ(Held("攻击宝石[皇]"), 1);
    EXPECT_EQ(Held("力量宝石[神]"), 0);
    EXPECT_EQ(Held("体力宝石[神]"), 2);
    EXPECT_EQ(Points(), 2);
    EXPECT_FALSE(BuyGems(Gem("攻击宝石[皇]"), 1));
    EXPECT_EQ(Held("星河紫砂"), 1);
}

TEST_F(GemWork, ComposingGoesStackByStackUntilTheCharmsRunOut) {
    Hold("九级暴击宝石", 5);
    // The lock has to be set before the next Hold, while back() is still this stack. Its five gems
    // would otherwise be enough for one composing.
    bag.itemList.back()->lockItem = true;
    Hold("九级攻击宝石", 34);
    Hold("二级防御宝石", 30);
    Hold("宝石合成符", 10);
    ComposeGems(10);
    EXPECT_EQ(Held("宝石合成符"), 10);
    ComposeGems(9);
    EXPECT_EQ(Held("九级暴击宝石"), 5);
    EXPECT_EQ(Held("九级攻击宝石"), 4);
    EXPECT_EQ(Held("攻击宝石[洪荒]"), 6);
    EXPECT_EQ(Held("二级防御宝石"), 30);
    // 34 attack gems make 6 in fives, costing 6 charms and leaving 4 gems. The 30 defence gems
    // would need 6 more charms, but 4 are left, so that stack stays whole and 2 are reported
    // missing.
    EXPECT_TRUE(Said("还需要2个 宝石合成符"));
}

TEST_F(GemWork, AnElementChangesWithinItsFamily) {
    Hold("七级水晶石", 1);
    Item spar = Gem("七级水晶石");
    EXPECT_FALSE(ConvertGem(spar, Element::Metal));
    Hold("属性转换符", 2);
    EXPECT_TRUE(ConvertGem(spar, Element::Metal));
    // spar is a copy and still names the old gem, whose single piece is already changed. The
    // refusal costs no charm, so one of the two remains.
    EXPECT_FALSE(ConvertGem(spar, Element::Metal));
    EXPECT_EQ(Held("七级金晶石"), 1);
    EXPECT_EQ(Held("属性转换符"), 1);

    const char* before[] = {"9008001", "9018014", "9013005", "9006005"};
    const char* after[] = {"9012001", "9022014", "9013005", "9006005"};
    for (int hole = 0; hole < HolesPerSlot; hole++)
        SetIntoHole(role->HoleList(11)[hole], *GetItem(before[hole], ById));
    // The converted ids stay in the holes, so the sect that changes nothing goes first, while they
    // still hold the ids of before.
    for (auto [sect, ids] : {std::pair{Art::GaiBang, before}, {Art::MuRong, after}}) {
        role->art = sect;
        ConvertInlaidGems(*role);
        for (int hole = 0; hole < HolesPerSlot; hole++)
            EXPECT_EQ(role->HoleList(11)[hole].Id(), ids[hole]);
        EXPECT_FALSE(HasFreeHole(11));
    }
}

TEST_F(GemWork, TheForgeMakesEachHighGemForExactlyItsPrice) {
    const std::pair<int, Price> cases[] = {{13, {{"神级宝石精华", 5}}},
                                           {15, {{"帝级宝石精华", 5}}},
                                           {17, {{"蛮级宝石精华", 1}, {"力量宝石[真]", 2}}},
                                           {20, {{"超脱级宝石精华", 5}, {"鸿蒙紫气", 5}}}};
    for (const auto& [level, price] : cases)
        for (int lacking : {1, 0}) {
            bag.itemList.clear();
            // Only the last charge of a price is cut by one: at level 17 the essence is there but
            // one gem of two, then both.
            for (const Charge& one : price)
                Hold(std::get<std::string>(one.what), one.amount - (one == price.back() ? lacking : 0));
            EXPECT_EQ(MakeHighGem(*FindGem(4, level)), !lacking) << level;
            EXPECT_EQ(Held(FindGem(4, level)->nickName), !lacking);
            // A single stack left means the new gem is alone and the materials are fully spent.
            EXPECT_TRUE(lacking || bag.itemList.size() == 1);
        }
}

TEST_F(GemWork, GemsOfTheBagMakeUpForMissingPoints) {
    role->log->SetGemstoneScore(19.5e9);
    Hold("九级攻击宝石", 999);
    Hold("力量宝石[神]", 3);
    Hold("力量宝石[帝]", 1);
    EXPECT_FALSE(MakeHighGem(*FindGem(6, 16)));
    Hold("真级宝石精华", 1);
    EXPECT_TRUE(MakeHighGem(*FindGem(6, 16)));
    EXPECT_EQ(Points(), 0);
    EXPECT_EQ(Held("九级攻击宝石"), 999);
    // The points are spent to 0 and two of these three gems cover the rest, while the ninth-level
    // gems and the [帝] gem stay untouched.
    EXPECT_EQ(Held("力量宝石[神]"), 1);
    EXPECT_EQ(Held("力量宝石[帝]"), 1);
}
