/*
 * Clears equipment or gems from the bag up to a grade picked in a dropdown, and keeps the picks in
 * the role's log. Changing a dropdown only stores the pick; the buttons do the clearing, by the
 * index chosen at that moment. What a clearing brought is found by comparing the role's balances
 * before and after it.
 */
#include "inventory/ClearingPanel.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "model/Clearing.h"
#include "model/ItemNames.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Rewards.h"
#include "model/World.h"

namespace {
constexpr auto Pieces = "ClearEquipment/Dropdown", Gems = "ClearGemstone/Dropdown";

std::vector<std::string> Coloured(std::vector<std::string> grades) {
    float quality = 0;
    // The colour follows the position in the list, the first entry having quality 1, so the
    // options must stay in rising order.
    for (std::string& grade : grades)
        grade = GetQualityColor(false, ++quality, grade);
    return grades;
}

// Each piece and each stack gets a toast of its own. Few of many toasts are read, so a dialog tells the total.

void SellUpTo(int stars) {
    Player& role = *Player::current;
    // These balances must be read before the sale, as the dialog shows only the differences.
    double gold = role.Gold();
    double forStrength = role.bag.Count(IntensifyStone), forStars = role.bag.Count(StarStone);
    int sold = SellEquipment(role.bag, stars);
    Game().SaveGame(false);
    if (sold == 0)
        return;
    Rewards back;
    AddTo(back, IntensifyStone, numbers::ToInt(role.bag.Count(IntensifyStone) - forStrength));
    AddTo(back, StarStone, numbers::ToInt(role.bag.Count(StarStone) - forStars));
    Game().ShowTip("共卖掉" + numbers::Text(sold) + "件装备\n获得金币" + ConvertNum2(role.Gold() - gold) +
                   (back.empty() ? "" : "\n获得" + RewardsText(back, "、")));
}

void RecycleByGrade(int grade) {
    Player& role = *Player::current;
    double points = role.log->GemstoneScore();
    // A single stack needs no total, since its own toast already tells everything.
    if (int stacks = RecycleGems(role.bag, grade); stacks > 1)
        Game().ShowTip("共回收" + numbers::Text(stacks) + "种宝石\n获得宝石积分" +
                       ConvertNum2(role.log->GemstoneScore() - points));
}

const Registered<ClearingPanel> registered{"ClearingPanel"};
}

void ClearingPanel::Start() {
    auto& pieces = *At(Pieces).Get<Dropdown>();
    auto& gems = *At(Gems).Get<Dropdown>();
    pieces.SetOptions(
        Coloured({"1星装备", "2星装备", "3星装备", "4星装备", "5星装备", "6星装备", "7星装备", "8星装备", "9星装备"}));
    gems.SetOptions(Coloured({"1级宝石", "2级宝石", "3级宝石", "4级宝石", "5级宝石", "6级宝石", "7级宝石", "8级宝石",
                              "9级宝石", "洪荒宝石", "混沌宝石", "鸿蒙宝石"}));
    pieces.onChange.Add([](int chosen) {
        Player::current->log->clearEquipment = chosen;
        Game().ShowRollTip("设置成功");
        Game().ShowRollTip("背包满时将自动清理" + numbers::Text(chosen + 1) + "星以下的装备");
    });
    gems.onChange.Add([](int chosen) {
        Player::current->log->clearGems = chosen;
        Game().ShowRollTip("设置成功");
    });
    // The index counts from 0, so entry 0 means 1 star. The captured reference is to the dropdown
    // itself and stays good after Start returns, for as long as the dropdown exists.
    OnClick("ClearEquipment", [&pieces] { SellUpTo(pieces.Index() + 1); });
    OnClick("ClearGemstone", [&gems] { RecycleByGrade(gems.Index() + 1); });
    // Comes after SetOptions, so that the stored index has an entry to select.
    Shown();
}

void ClearingPanel::Shown() {
    At(Pieces).Get<Dropdown>()->SetQuietly(Player::current->log->clearEquipment);
    At(Gems).Get<Dropdown>()->SetQuietly(Player::current->log->clearGems);
}
