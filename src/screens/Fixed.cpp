/*
 * Runs a panel of repair and recycling tools that work directly on the current player; the object
 * keeps no state between clicks. Recycling goes through a Trade that takes cards or scrolls and
 * gives notes, and a gain is reported only after Settle has succeeded. For cards this takes two
 * steps: OfferRecycling opens a number entry, whose answer comes back to Recycle.
 */
#include "screens/Fixed.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "equipment/GemView.h"
#include "model/GameConfig.h"
#include "model/Gems.h"
#include "model/ItemNames.h"
#include "model/LoadConfig.h"
#include "model/MovedCounts.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Trade.h"
#include "model/World.h"
#include "progression/Hearts.h"
#include "screens/AreaSwitch.h"
#include "screens/DragUI.h"
#include "shell/Panel.h"
#include "shell/TextEntry.h"
#include "shell/TypedNumber.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"
#include <limits>
#include <set>

namespace {
constexpr auto SmallNote = "1000元宝";
constexpr float FirstScrollLevel = 210;
constexpr int FirstRecyclingVip = 4;

// The source numbers that these tools pass to the bag.
enum Source { ScrollTaken = 98, GemRemoved = 170 };

const Registered<Fixed> registered{"Fixed"};

void Save() {
    Game().SaveGame(false);
}

// The notes of a thousand ingots that a stack of scrolls brings: nine tenths of its worth, and at least one.
int NotesFor(const Item& scrolls) {
    // Ten scrolls at 500 ingots are worth 5,000; nine tenths are 4,500, which makes 4.5 notes
    // before the conversion to int. The floor of 1 below lets even a nearly worthless stack bring
    // a note.
    int notes = numbers::ToInt(scrolls.YBprice() * static_cast<float>(scrolls.Count()) * 0.9F * 0.001F);
    return std::max(notes, 1);
}
}

// The price stands both in the texts and in `notes`, so change them together. 100,000 ingots for
// 10 notes here and 300,000 for 30 notes below are the same rate of 10,000 a note.
const Fixed::Card Fixed::BossCard{.name = "BOSS刷新卡",
                                  .notes = 10,
                                  .source = 165,
                                  .offer = "vip4以上开放回收BOSS刷新卡\n每张BOSS刷新卡100000元宝",
                                  .refusal = "vip4以上开放回收BOSS刷新卡\n每张BOSS刷新卡100000元宝",
                                  .none = "按照单价10w元宝进行回收"};
const Fixed::Card Fixed::CopyCard{.name = "副本重置卡",
                                  .notes = 30,
                                  .source = 167,
                                  .offer = "vip4以上开放回收副本重置卡\n每张副本重置卡300000元宝",
                                  .refusal = "vip4以上开放回收副本重置卡\n每张刷新卡300000元宝",
                                  .none = "按照单价30w元宝进行回收"};

void Fixed::Start() {
    OnClick("MyGem", [] { GemView::instance->ShowOwn(); });
    OnClick("Collection", [this] { ClearCollection(); });
    OnClick("SpeedClear/Recycle", [this] { RecycleSpeedScrolls(); });
    OnClick("ClearBag", [this] { RepairBag(); });
    OnClick("DragUI", [this] { RestoreDragUI(); });
    OnClick("CountGemPrice", [this] { ShowHeartLevels(); });
    OnClick("RecoveryBOSS", [this] { OfferRecycling(BossCard); });
    OnClick("RecoveryCOPY", [this] { OfferRecycling(CopyCard); });
    OnClick("CountGemPriceInBag", [this] { ShowGemWorth(); });
    OnClick("RemoveBagGem", [this] { RemoveGems(); });
    OnClick("RecoverySign", [] {
        Game().Confirm("将收回签到重置卡与虎年专属带来的资源\n此操作不可撤销，是否继续？",
                       [] { UIManager::instance->NewMethod4(); });
    });
    OnClick("Account", AreaSwitch::CClose2);
    OnClick("OpenCheck", [] {
        OnCanvas("Check").Show();
        Game().ShowTip("切换至检查模式");
    });
    for (const char* tool : {"RecoverySign", "CountGemPriceInBag", "RemoveBagGem", "OpenCheck"})
        Show(tool, GameConfig::EditorVersion());
}

void Fixed::ClearCollection() {
    // Shared by both paths: an empty collection is cleared and saved at once, a filled one only
    // after the player has confirmed the loss.
    auto clear = [] {
        Player::current->logcollection.clear();
        Game().ShowRollTip("采集已经清空,请重新登陆后尝试");
        Save();
    };
    if (Player::current->logcollection.empty())
        return clear();
    Game().Confirm("采集的收获还没有取，现在清空就什么也得不到\n是否清空", clear, "清空");
}

void Fixed::RecycleSpeedScrolls() {
    if (Player::current->level < FirstScrollLevel)
        return Game().ShowRollTip("210级可以回收多余的速度卷轴");
    auto note = GetItem(SmallNote, ByName);
    auto stacks = Player::current->bag.itemList; // a copy, since each sale changes the bag
    // Works on the copy, so the bag is still untouched here. Locked stacks are spared, and
    // whatever has 速度 in its name counts as a speed scroll, so a new item named that way would be
    // sold too.
    std::erase_if(stacks, [](const auto& stack) { return stack->lockItem || !Contains(stack->nickName, "速度"); });
    if (stacks.empty())
        return Game().ShowRollTip("背包里没有可以回收的速度卷轴");
    for (const auto& stack : stacks) {
        // Worked out before the trade settles: the copied list holds pointers, so a stack's count
        // may change with its sale.
        int notes = NotesFor(*stack);
        Trade trade;
        trade.Take(stack->nickName, numbers::ToInt(stack->Count()));
        trade.Give(*note, notes);
        double added = AddedCount(*Player::current, note->nickName, notes);
        // A refused trade ends the loop, but the stacks sold before it stay sold, which is why
        // Save still follows.
        if (!trade.Settle(ScrollTaken))
            break;
        Game().ShowRollTip("得到" + GetQualityColor(*note) + "*" + numbers::Text(added));
    }
    Save();
}

void Fixed::RepairBag() {
    std::erase_if(Player::current->bag.itemList, [](const auto& stack) { return stack->Count() < 1; });
    std::set<std::string> seen;
    // insert reports false for a day already seen, so the first entry of each day stays: a, b, a
    // becomes a, b.
    std::erase_if(Player::current->log->signlist, [&](const std::string& day) { return !seen.insert(day).second; });
    Game().ShowRollTip("背包已经修复完毕");
    Save();
}

void Fixed::RestoreDragUI() {
    // ResetLocal only stores the new place; the button moves there in DragUI's next Update.
    OnCanvas("DragUI").Get<DragUI>()->ResetLocal();
    Game().ShowTip("悬浮图标已经恢复");
    Save();
}

void Fixed::ShowHeartLevels() {
    float levels = hearts::TotalLevel(*Player::current);
    Game().ShowTip("当前心法总等级<color=#00ff00>" + ConvertNum2(levels) + "级</color>");
    Save();
}

void Fixed::OfferRecycling(const Card& card) {
    bool open = Player::current->Vip() >= FirstRecyclingVip;
    Game().ShowTip(open ? card.offer : card.refusal);
    // The answer keeps a reference to the card. That is sound because both cards are static
    // members and outlive the entry.
    if (open)
        TextEntry::Open({.title = std::string("回收") + card.name,
                         .placeholder = "数量",
                         .sure = "确定",
                         .answer = [this, &card](const std::string& typed) { Recycle(card, typed); },
                         .selectsOnPress = true});
}

void Fixed::Recycle(const Card& card, const std::string& typed) {
    int count = TypedCount(typed);
    if (count < 1)
        return Game().ShowRollTip("请输入大于0的整数");
    auto stack = Player::current->bag.FindItem(card.name);
    // Covers two cases: with no stack the text stands alone, with an empty one the item's coloured
    // name goes before it.
    if (!stack || stack->Count() <= 0)
        return Game().ShowTip((stack ? GetQualityColor(*stack) : "") + card.none);
    // The second test keeps count * card.notes within an int and so must come before the product.
    // At 30 notes a card the largest count is 2147483647 / 30 = 71,582,788.
    if (stack->Count() < count || count > std::numeric_limits<int>::max() / card.notes)
        return Game().ShowTip("数量不足");

    auto note = GetItem(IngotNote, ByName);
    int notes = count * card.notes;
    Trade trade;
    trade.Take(card.name, count);
    trade.Give(*note, notes);
    double added = AddedCount(*Player::current, IngotNote, notes);
    // Returning here leaves the entry open, so the player can type another number.
    if (!trade.Settle(card.source))
        return;
    Game().ShowTip("失去" + GetQualityColor(*stack) + "*" + numbers::Text(TakenCount(count)) + "\n得到" +
                   GetQualityColor(*note) + "*" + numbers::Text(added));
    TextEntry::Close();
    Save();
}

void Fixed::ShowGemWorth() {
    double worth = 0;
    // Adds up price times count and changes nothing; locked stacks count too. Three gems at 2,000
    // and two at 500 make 7,000.
    for (const auto& stack : Player::current->bag.itemList)
        if (stack->bigtype == GemBigType)
            worth += stack->YBprice() * stack->Count();
    Game().ShowTip("当前背包中的宝石价值<color=#00ff00>" + ConvertNum2(worth) + "元宝</color>");
}

void Fixed::RemoveGems() {
    // A copy, since taking a stack out may change the list that is being walked.
    auto stacks = Player::current->bag.itemList;
    // In test mode, gems with 混沌 in their names are left in the bag.
    for (const auto& stack : stacks)
        if (stack->bigtype == GemBigType && !(ZederAvar::test && Contains(stack->nickName, "混沌")))
            Player::current->bag.AddItem(*stack, false, numbers::ToInt(stack->Count()), GemRemoved);
    Game().ShowTip("当前背包中的宝石已经全部移除\n为避免蓝屏请尽快回收或者镶嵌");
}
