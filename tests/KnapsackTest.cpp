/*
 * Exercises a role's bag: stack sizes, what happens when it is full, wearing, selling, gem
 * recycling and trades. The fixture fills a catalogue, loads it and sets small limits, so that a
 * few additions fill the bag. Tests change the bag through Add and Take or by direct calls, then
 * read back the lists, the counts, the role's balances and the messages gathered in tips. Steps
 * within a test build on each other, so their order matters.
 */
#include "model/Clearing.h"
#include "model/Trade.h"
#include "tests/Rules.h"

namespace {

// The real bag, with a small catalogue. Code that reaches the bag through Player::current gets this one, too.
class KnapsackTest : public Rules {
protected:
    // Rows go in before Load reads them. The low limits let ten item stacks or three pieces fill
    // the bag.
    KnapsackTest() {
        PutItem(1, "龙鳞");
        PutItem(2, "10000元宝", {{11, "10000"}});
        PutItem(3, "强化石");
        // Column 15 becomes 52, 53 and 54 for grades 1 to 3, numbers from the range that
        // GemGradesClearWhatTheyName uses as madeType.
        for (int gem = 1; gem <= 3; gem++)
            PutItem(10 + gem, std::to_string(gem) + "级攻击宝石",
                    {{11, "100"}, {14, "3"}, {15, std::to_string(51 + gem)}});
        PutItem(4, "玄星石", {{1, "6001249"}});
        for (int other = 20; other < 40; other++)
            PutItem(other, "物品" + std::to_string(other));
        Load();
        role->log->maxItemBagCount = 10;
        role->log->maxBagCount = 3;
    }

    // The looked-up item is held by a temporary, so the pointer passed to AddItem is good for this
    // call alone.
    bool Add(const std::string& name, int count) {
        return knapsack.AddItem(GetItem(name, ByName).get(), true, count, 0);
    }
    bool Take(const std::string& name, int count) {
        return knapsack.AddItem(GetItem(name, ByName).get(), false, count, 0);
    }
    double Count(const std::string& name) { return knapsack.Count(name); }
    // Five stars keep a piece from being sold off by a full bag. Pieces of one name start out with
    // the same id.
    std::shared_ptr<Equipment> Piece(const std::string& name, int slot, int stars = 5) {
        auto piece = std::make_shared<Equipment>();
        piece->nickName = piece->id = name;
        piece->madeType = static_cast<float>(slot);
        piece->GetQualityName(stars);
        return piece;
    }

    // Bound before the constructor body runs, so Rules must already have made the role. Replacing
    // role later would leave this on the old bag.
    Knapsack& knapsack = role->bag;
};

}

TEST_F(KnapsackTest, ChangesAStackOrRefuses) {
    // Adding nothing succeeds but must not leave an empty stack behind.
    EXPECT_TRUE(Add("龙鳞", 0));
    EXPECT_EQ(knapsack.itemList.size(), 0U);
    EXPECT_FALSE(Take("龙鳞", 1));

    EXPECT_TRUE(Add("龙鳞", 5));
    EXPECT_FALSE(Take("龙鳞", 6));
    EXPECT_EQ(Count("龙鳞"), 5);
    EXPECT_TRUE(Take("龙鳞", 5));
    EXPECT_EQ(knapsack.itemList.size(), 0U);
    EXPECT_EQ(tips, (std::vector<std::string>{"8 你没有此物品", "25 数量不足"}));

    // Once the stack exists large amounts are added only in part, and a stack has a limit.
    EXPECT_TRUE(Add("龙鳞", 10'000'000));
    EXPECT_EQ(Count("龙鳞"), 10'000'000);
    EXPECT_TRUE(Add("龙鳞", 9'600'000));
    EXPECT_TRUE(Add("龙鳞", 10'000'000));
    // Of the 19,600,000 offered in the last two calls 19,500,000 arrive, so a true result does not
    // promise the full amount.
    EXPECT_EQ(Count("龙鳞"), 29'500'000);
    EXPECT_TRUE(Take("龙鳞", 1));
    EXPECT_EQ(Count("龙鳞"), 29'499'999) << "not rounded";
    // The sum, 2,109,499,999, would still fit a 32-bit int, so the refusal comes before any
    // overflow.
    EXPECT_FALSE(Add("龙鳞", 2'080'000'000));
    EXPECT_FALSE(Add("龙鳞", -1));
    EXPECT_EQ(Count("龙鳞"), 29'499'999);

    role->mo->LJDAY3 = 1;
    // With LJDAY3 at 1, taking more than there is succeeds and removes the stack, unlike the 6 out
    // of 5 above.
    EXPECT_TRUE(Take("龙鳞", 2'000'000'000));
    EXPECT_EQ(knapsack.itemList.size(), 0U);
}

TEST_F(KnapsackTest, CountsSomeItemsForLife) {
    Add("玄星石", 3);
    EXPECT_EQ(role->mo->xxs, 0);
    Add("玄星石", 4);
    // The total is 4 and not 7, because the first three left the counter at 0.
    EXPECT_EQ(role->mo->xxs, 4);
}

TEST_F(KnapsackTest, AFullBagRecyclesLowGemsAndThenTakesFiveMoreKinds) {
    Add("2级攻击宝石", 7);
    Add("3级攻击宝石", 1);
    for (int i = 20; i < 28; i++)
        Add("物品" + std::to_string(i), 1);
    // Ten stacks are present, so an eleventh kind recycles the seven grade 2 gems for 7 * 100 =
    // 700 points.
    EXPECT_TRUE(Add("物品28", 1));
    EXPECT_EQ(Count("2级攻击宝石"), 0);
    EXPECT_EQ(Count("3级攻击宝石"), 1);
    EXPECT_EQ(role->log->GemstoneScore(), 700);

    int more = 0;
    // No low gem is left to recycle, so the bag grows from 10 to 15 stacks and refuses the sixth
    // new kind.
    while (Add("物品" + std::to_string(29 + more), 1))
        more++;
    EXPECT_EQ(knapsack.itemList.size(), 15U);
    EXPECT_EQ(more, 5);
}

TEST_F(KnapsackTest, AFullBagSellsLowPiecesAndThenTakesOneMore) {
    auto locked = Piece("锁", 0, 1);
    locked->lockItem = true;
    for (const auto& piece :
         {Piece("旧", 0, 2), locked, Piece("好", 0, 3), Piece("新", 0), Piece("多", 0), Piece("弃", 0)})
        knapsack.AddEquipment(piece, true);
    std::string kept;
    for (const auto& piece : knapsack.equipmentList)
        kept += piece->nickName;
    // 新 finds three pieces and pushes out 旧, while the lock saves 锁 and three stars save 好. 多 is
    // the one extra piece, and 弃 is dropped.
    EXPECT_EQ(kept, "锁好新多");
}

TEST_F(KnapsackTest, EachPieceKeepsAnIdOfItsOwn) {
    for (int i = 0; i < 3; i++)
        knapsack.AddEquipment(Piece("戒指", 0), true);
    EXPECT_EQ(knapsack.equipmentList[1]->id, "1001");
    EXPECT_EQ(knapsack.equipmentList[2]->id, "1002");
}

TEST_F(KnapsackTest, WearingSwapsInAFullBag) {
    auto worn = Piece("旧", 2, 1), better = Piece("新", 2);
    role->equipmentlist[2] = worn;
    for (const auto& piece : {Piece("甲", 0), better, Piece("乙", 0), Piece("丙", 0)})
        knapsack.AddEquipment(piece, true);
    // Four pieces are already one above the limit, yet the swap works because the worn piece takes
    // the place that better frees.
    knapsack.Wear(better);
    EXPECT_EQ(role->equipmentlist[2], better);
    EXPECT_TRUE(better->use);
    EXPECT_EQ(knapsack.equipmentList.size(), 4U);
    EXPECT_EQ(knapsack.equipmentList.back(), worn);

    knapsack.Wear(better);
    EXPECT_EQ(tips.back(), "无效物品");
}

TEST_F(KnapsackTest, APieceAboveTheRoleIsWornOnlyWithAllowance) {
    struct Case {
        const char* name;
        float role, piece;
        int allowance;
        bool worn;
    };
    // An allowance of 5 lifts level 95 to 100. The の ring needs no allowance at level 500, though
    // its own level is 520.
    for (const auto& [name, level, needed, allowance, worn] : std::vector<Case>{{"戒指", 100, 100, 0, true},
                                                                                {"戒指", 99, 100, 0, false},
                                                                                {"戒指", 95, 100, 5, true},
                                                                                {"神の戒指", 499, 520, 0, false},
                                                                                {"神の戒指", 500, 520, 0, true}}) {
        role->level = level;
        role->articlemaxlv = allowance;
        auto piece = Piece(name, 0);
        piece->level = needed;
        knapsack.equipmentList = {piece};
        knapsack.Wear(piece);
        EXPECT_EQ(piece->use, worn) << name << level;
    }
}

TEST_F(KnapsackTest, SellingPaysByQualityAndLevel) {
    auto piece = Piece("长剑", 2, 9);
    piece->quality = 1.28F;
    piece->level = 100;
    piece->intensifyLV = 8;
    knapsack.AddEquipment(piece, true);
    // The unary plus turns the lambdas into plain function pointers, giving the list one element
    // type. Each obstacle is undone before the next, so each is shown to refuse by itself.
    for (auto refuse : {+[](Equipment&e, bool on) { e.lockItem = on; }, +[](Equipment&e, bool on) { e.suit = on; },
                        +[](Equipment&e, bool on) { e.nickName = on ? "の剑" : "长剑"; }}) {
        refuse(*piece, true);
        EXPECT_FALSE(Equipment::Recovery(piece, true, true));
        refuse(*piece, false);
    }
    EXPECT_EQ(role->Gold(), 0);
    EXPECT_TRUE(Equipment::Recovery(piece, true, true));
    // 1.28 * 100 * 100 = 12800.
    EXPECT_EQ(role->Gold(), 12800);
    EXPECT_EQ(Count("强化石"), 5);
    EXPECT_EQ(Count("玄星石"), 1);
    EXPECT_EQ(knapsack.equipmentList.size(), 0U);
}

TEST_F(KnapsackTest, GemGradesClearWhatTheyName) {
    const std::vector<int> codes{51, 52, 53, 60, 61, 195, 196, 197, 198};
    // Grades 1 to 9 clear from 52 up to 51 + grade, 10 to 12 clear the single code 185 + grade,
    // and 13 clears 195 to 197. Codes 51, 61 and 198 guard the edges.
    for (const auto& [grade, cleared] : std::map<int, std::vector<int>>{
             {0, {}}, {1, {52}}, {9, {52, 53, 60}}, {10, {195}}, {12, {197}}, {13, {195, 196, 197}}}) {
        knapsack.itemList.clear();
        for (int code : codes) {
            auto gem = std::make_shared<Item>();
            gem->SetId(std::to_string(code));
            gem->madeType = static_cast<float>(code);
            knapsack.itemList.push_back(gem);
        }
        RecycleGems(knapsack, grade);
        // The two sides are "gone" and "not listed as cleared", which must differ for every code.
        for (int code : codes)
            EXPECT_NE(knapsack.FindItemById(std::to_string(code)) == nullptr,
                      std::find(cleared.begin(), cleared.end(), code) == cleared.end())
                << grade << " " << code;
    }
}

TEST_F(KnapsackTest, ATradeHappensWholeOrNotAtAll) {
    Add("龙鳞", 100);
    role->SetyB(50);
    auto trade = [&](int scales, double ingots, const std::string& gift, int count) {
        Trade trade;
        trade.Take("龙鳞", scales);
        trade.Take(Currency::Ingots, ingots);
        trade.Give(gift, count);
        return trade.Settle(0);
    };
    EXPECT_FALSE(trade(101, 0, "物品20", 1));
    EXPECT_EQ(tips.back(), "<color=white>龙鳞</color>不足");
    EXPECT_FALSE(trade(1, 51, "物品20", 1));
    EXPECT_FALSE(trade(1, 1, "没有这个", 1));
    // Starts at 21 so that 物品20 has no stack yet and would need a free place.
    for (int i = 21; knapsack.FreeStacks() > 0; i++)
        Add("物品" + std::to_string(i), 1);
    EXPECT_FALSE(trade(1, 1, "物品20", 1));
    // 100 scales and 50 ingots are still there, so no refused trade kept a part of its price.
    EXPECT_EQ(Count("龙鳞") + role->yB(), 150);

    // A stack that is given away completely leaves its place to the new item.
    EXPECT_TRUE(trade(100, 50, "物品20", 7));
    EXPECT_EQ(Count("龙鳞") + role->yB(), 0);
    EXPECT_EQ(Count("物品20"), 7);
}
