#include "inventory/ClearingPanel.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "model/Clearing.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"

namespace {
constexpr auto Pieces = "ClearEquipment/Dropdown", Gems = "ClearGemstone/Dropdown";

std::vector<std::string> Coloured(std::vector<std::string> grades) {
    float quality = 0;
    for (std::string& grade : grades)
        grade = GetQualityColor(false, ++quality, grade);
    return grades;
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
    OnClick("ClearEquipment", [&pieces] {
        SellEquipment(Player::current->bag, pieces.Index() + 1);
        Game().SaveGame(false);
    });
    OnClick("ClearGemstone", [&gems] { RecycleGems(Player::current->bag, gems.Index() + 1); });
    Shown();
}

void ClearingPanel::Shown() {
    At(Pieces).Get<Dropdown>()->SetQuietly(Player::current->log->clearEquipment);
    At(Gems).Get<Dropdown>()->SetQuietly(Player::current->log->clearGems);
}
