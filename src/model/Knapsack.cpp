/*
 * Moves goods in and out of the current role's bag. AddItem looks for a stack by id and hands the
 * request on: a new stack is copied from the catalogue, one that is there grows or shrinks, and a
 * stack that falls below 1 leaves the list. Equipment is kept piece by piece under unique ids, and
 * wearing a piece swaps it with the one in its slot. A full bag clears itself before it turns
 * anything down. Limits, counters and tallies come from Player::current, which must be set.
 */
#include "model/Knapsack.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Batch.h"
#include "model/Clearing.h"
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include <algorithm>
#include <utility>

namespace {
constexpr int LargeAmount = 9'600'001, CutFromLargeAmount = 100'000;
constexpr float FirstFreeGodLevel = 500;
constexpr int LastGemGrade = 200;

// Items whose additions to a stack are counted over the role's whole life.
constexpr std::pair<std::string_view, int MMOrpg::*> Tallies[] = {
    {"玄星石", &MMOrpg::xxs},
    {"极冰石胆", &MMOrpg::jbsd},
    {"龙纹黑金", &MMOrpg::longWenHJ},
    {"朱雀宝珠", &MMOrpg::zhuQueBZ},
    {"神器の碎片", &MMOrpg::shenQiSP},
    {"神级宝石精华", &MMOrpg::shenJiBsjh},
    {"副本重置卡", &MMOrpg::fuBenKa},
    {"秘境刷新卡", &MMOrpg::miJingKa},
    {"BOSS刷新卡", &MMOrpg::bOSSKa},
    {"心法直升卷", &MMOrpg::xinFaZhiSheng},
    {"10000元宝", &MMOrpg::yiWanYB},
    {"青椒肉丝", &MMOrpg::qingJiao},
    {"鱼香肉丝", &MMOrpg::yuXiang},
    {"蛋炒饭", &MMOrpg::chaoFan},
    {"咖喱饭", &MMOrpg::gaLi},
    {"神壕礼包", &MMOrpg::shenHaoLB},
    {"霸级宝石精华", &MMOrpg::baBSJH},
    {"虚级宝石精华", &MMOrpg::xuBSJH},
    {"超脱级宝石精华", &MMOrpg::chaoTuoBSJH},
    {"天灵丹", &MMOrpg::tianLingDan},
};

void CountForLife(std::string_view name, int count) {
    MMOrpg& life = *Player::current->mo;
    for (auto [counted, tally] : Tallies)
        if (counted == name)
            numbers::AddSaturating(life.*tally, count);
}

// Returns a shared copy of the pointer, so what it found stays alive even after it is erased from
// the list.
template <class List, class Test>
auto First(const List& list, Test test) {
    auto found = std::find_if(list.begin(), list.end(), test);
    return found == list.end() ? nullptr : *found;
}

bool IsNote(const Item& stack) {
    return Contains(stack.nickName, "元宝");
}

// Whether the piece's level lets the role wear it. If not, tells the player.
bool MayWear(const Equipment& piece) {
    const Player& role = *Player::current;
    if (role.level >= piece.level - static_cast<float>(role.articlemaxlv))
        return true;
    // articlemaxlv eases every piece, the fifth heart only god pieces. At heart level 1000 it
    // eases about 65 levels, so a god piece of level 300 opens near role level 235. From role
    // level 500 on, god pieces have no limit.
    int eased = numbers::ToInt(role.heart5.CurrentLevel() * 0.065F);
    if (piece.IsGod() && (role.level >= piece.level - static_cast<float>(eased) || role.level >= FirstFreeGodLevel))
        return true;
    Game().ShowTip("装备等级过高无法使用，神装可以通过提升驾轻就熟技能等级来降低，当前已经降低" + numbers::Text(eased) +
                   "级");
    return false;
}
}

void Knapsack::TellOfLoss(const std::string& what) {
    ScopedSwitch heard(World::noshowtip, false);
    Game().ShowRollTip("<color=red>背包已满，只好丢弃了" + what + "</color>");
}

// ---- items

bool Knapsack::AddItem(const Item* item, bool add, int count, int /*source*/) {
    World& world = Game();
    if (!item) {
        world.QuestionLog(27, "不存在的物品");
        return false;
    }
    auto stack = FindItemById(item->Id());
    if (!stack && add)
        return AddNewStack(*item, count);
    if (!stack) {
        world.QuestionLog(8, "你没有此物品");
        return false;
    }
    if (count < 0) {
        world.ShowTipALL(numbers::Text(count) + "物品异常2，请截图联系群主" + item->nickName);
        return false;
    }
    return add ? AddToStack(*stack, *item, count) : RemoveFromStack(stack, count);
}

// Growing and shrinking a stack both go through this, so the same request moves the same amount
// either way. 9,600,000 moves in full; 9,600,001 moves 9,500,001. The count that opens a new stack
// isn't cut.
int Knapsack::MovedCount(int count) {
    return count >= LargeAmount ? count - CutFromLargeAmount : count;
}

bool Knapsack::AddNewStack(const Item& item, int count) {
    World& world = Game();
    if (static_cast<float>(itemList.size()) >= Player::current->log->maxItemBagCount) {
        world.ShowRollTip("背包已满，请及时清理\n上限暂时增加超出后将不再获得任何物品");
        ClearGems();
        // Counts anew, since clearing may have made room. With a limit of 100, clearing starts at
        // 100 list entries, and the item is lost only when 105 or more filled stacks remain.
        if (FreeStacks() < 1) {
            TellOfLoss(item.nickName + "*" + numbers::Text(count));
            return false;
        }
    }
    auto stack = GetItem(item.nickName, ByName);
    if (!stack) {
        world.QuestionLog(29, "未知物品");
        return false;
    }
    stack->SetCount(count);
    // A count below 1 still succeeds, but leaves no empty stack in the bag.
    if (count >= 1)
        itemList.push_back(std::move(stack));
    return true;
}

bool Knapsack::AddToStack(Item& stack, const Item& item, int count) {
    // Tests the full request, before MovedCount cuts it: a stack of 2,090,000,000 takes 10,000,000
    // more but refuses 10,050,000, though only 9,950,000 would have arrived.
    if (stack.Count() + count > LargestStack) {
        Game().ShowTipALL(numbers::Text(count) + "物品异常1，请截图联系群主" +
                          numbers::Text(numbers::ToFloat(stack.Count())));
        return false;
    }
    count = MovedCount(count);
    // After the cut, so that the tallies hold what really arrived.
    CountForLife(stack.nickName, count);
    stack.SetCount(stack.Count() + count);
    stack.introduce = item.introduce;
    return true;
}

// The cut comes before the comparison, so a request for 9,600,001 needs only 9,500,001 in the
// stack. While LJDAY3 is TakingBack, a shortage doesn't stop the removal.
bool Knapsack::RemoveFromStack(const std::shared_ptr<Item>& stack, int count) {
    count = MovedCount(count);
    if (stack->Count() < count && Player::current->mo->LJDAY3 != MMOrpg::TakingBack) {
        Game().QuestionLog(25, "数量不足");
        return false;
    }
    stack->SetCount(stack->Count() - count);
    // Compares pointers, not contents. `stack` must not refer to an element of itemList itself, as
    // erasing shifts the elements under it; AddItem passes its own copy.
    if (stack->Count() < 1)
        std::erase(itemList, stack);
    return true;
}

std::shared_ptr<Item> Knapsack::FindItem(std::string_view nickName) const {
    return First(itemList, [&](const auto& stack) { return stack->nickName == nickName; });
}

std::shared_ptr<Item> Knapsack::FindItemById(std::string_view id) const {
    return First(itemList, [&](const auto& stack) { return stack->Id() == id; });
}

double Knapsack::Count(std::string_view nickName) const {
    auto stack = FindItem(nickName);
    return stack ? stack->Count() : 0;
}

std::vector<std::shared_ptr<Item>> Knapsack::FindGemPrice() const {
    std::vector<std::shared_ptr<Item>> gems;
    std::copy_if(itemList.begin(), itemList.end(), std::back_inserter(gems),
                 [](const auto& stack) { return stack->bigtype == GemBigType && stack->madeType <= LastGemGrade; });
    return gems;
}

int Knapsack::FreeStacks() const {
    constexpr int MoreThanFull = 5;
    auto filled = std::count_if(itemList.begin(), itemList.end(), [](const auto& stack) { return stack->Count() > 0; });
    return numbers::ToInt(Player::current->log->maxItemBagCount) + MoreThanFull - static_cast<int>(filled);
}

void Knapsack::ClearGems() {
    RecycleGems(*this, Player::current->log->clearGems + 1);
}

double Knapsack::GetAllYB() const {
    double worth = 0;
    for (const auto& stack : itemList)
        if (IsNote(*stack))
            worth += static_cast<double>(stack->YBprice()) * LimitCount(*stack);
    return worth;
}

double Knapsack::TakeAllYB() {
    constexpr int Invested = 56;
    double worth = 0;
    auto stacks = itemList; // the bag changes on the way
    for (const auto& stack : stacks) {
        // Read before AddItem shrinks the stack. Of 10,000,000 notes LimitCount gives 8,000,000,
        // and the rest stays in the bag; 5,000 go as a whole, and their stack leaves the list.
        int count = LimitCount(*stack);
        if (IsNote(*stack) && AddItem(stack.get(), false, count, Invested))
            worth += static_cast<double>(stack->YBprice()) * count;
    }
    return worth;
}

// ---- equipment

void Knapsack::AddEquipment(std::shared_ptr<Equipment> piece, bool add) {
    if (!piece)
        return;
    World& world = Game();
    if (piece->nickName.empty() || piece->nickName == "空")
        return world.QuestionLog(9, "未知物品");
    if (!add) {
        std::erase(equipmentList, piece);
        return;
    }
    // One piece may go beyond the limit: with a maxBagCount of 100, the 101st still goes in even
    // if clearing sold nothing, and the 102nd is then lost.
    if (static_cast<float>(equipmentList.size()) >= Player::current->log->maxBagCount) {
        ClearEquipment();
        if (World::selllog)
            world.ShowRollTip("背包已满，已经自动清理");
        if (FreePieces() < 1)
            return TellOfLoss(piece->nickName);
    }
    PutIn(std::move(piece));
}

std::shared_ptr<Equipment> Knapsack::FindEquipment(std::string_view words) const {
    return First(equipmentList, [&](const auto& piece) { return Contains(piece->nickName, words); });
}

int Knapsack::FreePieces() const {
    return numbers::ToInt(Player::current->log->maxBagCount) + 1 - static_cast<int>(equipmentList.size());
}

void Knapsack::ClearEquipment() {
    SellEquipment(*this, Player::current->log->clearEquipment + 1);
}

// Gives the piece a new id while another in the bag has the same: with makeitemcount at 41 it
// tries 42, then 43 if that is taken too. The piece mustn't be in the list yet, or it would clash
// with itself forever.
void Knapsack::PutIn(std::shared_ptr<Equipment> piece) {
    while (First(equipmentList, [&](const auto& other) { return other->id == piece->id; }))
        piece->id = numbers::Text(++Player::current->log->makeitemcount);
    equipmentList.push_back(std::move(piece));
}

bool Knapsack::Wear(std::shared_ptr<Equipment> piece) {
    Player& role = *Player::current;
    auto found = std::find(equipmentList.begin(), equipmentList.end(), piece);
    int place = piece ? piece->WornAt() : -1;
    // A null piece has place -1 and ends here. The range check also guards the index into
    // role.equipmentlist below.
    if (found == equipmentList.end() || place < Equipment::Ring || place > Equipment::HiddenWeapon)
        return Game().ShowTip("无效物品"), false;
    if (!MayWear(*piece))
        return false;
    // `found` is valid only until the list changes, so this comes before PutIn; `piece` keeps the
    // object alive meanwhile.
    equipmentList.erase(found);
    piece->use = true;
    auto old = std::exchange(role.equipmentlist[place], std::move(piece));
    if (old && !old->id.empty())
        PutIn(std::move(old)); // even into a full bag, which the new piece has just left
    role.CalculateBaseAttribute();
    return true;
}
