/*
 * Opens the magic box and buys books and stones from the role's bag. Each deal first checks what
 * the role may do, then gathers what is given and taken in one Trade and calls Settle. Only when
 * that succeeds does the code tell the result, change the box's state and save, so a refused trade
 * leaves no mark. The texts for the player are prepared beforehand and held back until then.
 */
#include "shop/Merchants.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/Strings.h"
#include "model/MovedCounts.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr int BoxSource = 189, BookSource = 27, StoneSource = 145;

// Puts what the box holds into the trade, and names it.
std::string FillBox(const Player& role, Trade& trade) {
    constexpr float FirstLevelOfStones = 120;
    constexpr int BestCloth = 5;
    // From level 120 on the box holds stones; below that, a piece of equipment made for the role's
    // level.
    if (role.level >= FirstLevelOfStones) {
        Rewards stones{{"极冰石胆", Random::Whole(1, 3)}};
        trade = GiftOf(stones);
        return RewardsText(stones);
    }
    int slot = Random::Whole(Equipment::Ring, Equipment::Fashion - 1);
    auto piece = Equipment::CreatEquipment(slot, numbers::ToInt(role.level), "魔法宝箱", BestCloth);
    trade.Give(piece);
    return piece ? GetQualityColor(*piece) : "";
}

// What the recycler pays for one book, in ingots.
double RefundOfOne(const Item& book) {
    // A book priced at 200,000 ingots brings 10,000 at level 45 and 8,000 at level 85. At a level
    // that isn't listed the price plays no part and it brings 500.
    switch (numbers::ToInt(book.level)) {
    case 45:
    case 65:
    case 75:
    case 90:
        return book.YBprice() * 5.0 / 100;
    case 85:
        return book.YBprice() * 4.0 / 100;
    default:
        return 500;
    }
}

// The stack of that name, if it can be sold; if not, the player hears why. It may have been used or locked since its
// merchant came.
std::shared_ptr<Item> Unlocked(const Player& role, std::string_view name) {
    auto stack = role.bag.FindItem(name);
    if (!stack || stack->lockItem)
        Game().ShowRollTip(stack ? "请解锁物品再回收" : "你没有此物品");
    return stack && !stack->lockItem ? stack : nullptr;
}

// Adds the sale to the trade, and says what it brings.
std::string SellStones(Trade& trade, const std::string& name, double count, double gold) {
    // This only fills the trade. The text is returned and not shown, because the caller's Settle
    // can still fail.
    trade.Take(name, count);
    trade.Give(Currency::Gold, gold);
    return "回收" + numbers::Text(TakenCount(count)) + "个" + name + "，获得金币*" + ConvertNum2(gold);
}
}

bool HasMagicBox(const Player& role) {
    constexpr float LastLevelWithout = 20;
    // Level 20 itself is still without a box, whatever `magicevent` says.
    return role.level > LastLevelWithout && role.magicevent == BoxWaits;
}

bool OpenMagicBox(Player& role) {
    if (!HasMagicBox(role))
        return false;
    Trade trade;
    std::string found = FillBox(role, trade);
    if (!trade.Settle(BoxSource))
        return false;
    // The box is marked as taken only after the trade has settled; a failed one leaves it waiting
    // for another try.
    role.magicevent = BoxTaken;
    Game().ShowRollTip("得到 " + found);
    Game().SaveGame(false);
    return true;
}

std::shared_ptr<Item> BookToRecycle(const Player& role) {
    constexpr float Manuals = 88, SkillBooks = 89;
    auto book = std::ranges::find_if(role.bag.itemList, [](const auto& stack) {
        // Locked stacks are passed over, so a locked book at the front doesn't hide a later one
        // that can be sold.
        return !stack->lockItem && (stack->madeType == Manuals || stack->madeType == SkillBooks);
    });
    return book == role.bag.itemList.end() ? nullptr : *book;
}

Reward BookRefund(const Item& books) {
    constexpr int IngotsPerNote = 100;
    // These two bring the pages of one book, however many there are.
    if (Contains(books.nickName, "·天罚"))
        return {"天罚残页", 1000};
    if (Contains(books.nickName, "越战"))
        return {"天罚残页", 1600};
    // Three books worth 10,000 ingots each make 30,000, which is paid as 300 notes of 100. Three
    // at the flat 500 make 15 notes.
    return {"100元宝", numbers::ToInt(RefundOfOne(books) * books.Count() / IngotsPerNote)};
}

bool RecycleBooks(Player& role, std::string_view name) {
    auto books = Unlocked(role, name);
    if (!books)
        return false;
    // `rare` also picks the message, so a name that fits both groups gets the one for rare books.
    if (bool rare = Contains(name, "·真·天罚") || Contains(name, "不死"); rare || Contains(name, "仙法")) {
        Game().ShowRollTip(rare ? "该技能书不能回收" : "仙法技能书不能回收");
        return false;
    }
    // The refund is worked out while the stack is still whole; it depends on the count that the
    // trade is about to take.
    Rewards refund{BookRefund(*books)};
    Trade trade = GiftOf(refund);
    trade.Take(name, books->Count());
    if (!trade.Settle(BookSource))
        return false;
    Game().ShowRollTip("回收成功，获得" + RewardsText(refund));
    Game().SaveGame(false);
    return true;
}

bool RecycleStones(Player& role) {
    constexpr float LastLevelWithoutGlowing = 233;
    constexpr double GoldPerLoad = 23'300, GoldPerGlowingStone = 2'330'000; // for each level of the role
    // With 25,000 pieces this gives 2 loads, and 5,000 stay in the bag. At level 100 the two loads
    // bring 2 * 100 * 23,300 = 4,660,000 gold.
    double loads = std::floor(role.bag.Count(Rubble) / StonesPerLoad);
    if (loads < 1) {
        Game().ShowTip("背包拥有10000个碎石头才可以回收");
        return false;
    }
    // The stack itself isn't needed here, only the answer whether it is unlocked.
    if (!Unlocked(role, Rubble))
        return false;
    Trade trade;
    std::vector told{SellStones(trade, Rubble, loads * StonesPerLoad, loads * role.level * GoldPerLoad)};
    auto glowing = role.bag.FindItem("发光的石头");
    // Glowing stones go along only with at least one full load of rubble. If they are locked, or
    // the level is 233 or less, they are left out without a word and the rubble is sold all the
    // same.
    if (glowing && !glowing->lockItem && role.level > LastLevelWithoutGlowing)
        told.push_back(SellStones(trade, glowing->nickName, glowing->Count(),
                                  glowing->Count() * role.level * GoldPerGlowingStone));
    if (!trade.Settle(StoneSource))
        return false;
    for (const std::string& line : told)
        Game().ShowRollTip(line);
    Game().SaveGame(false);
    return true;
}
