#include "equipment/GemMerchantPanel.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "equipment/GemGrid.h"
#include "model/Gems.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include "shell/Pages.h"

namespace {
constexpr std::pair<const char*, int> Batches[] = {{"One", 1}, {"Ten", 10}, {"Hundred", 100}};

const Registered<GemMerchantPanel> registered{"GemMerchantPanel"};
}

void GemMerchantPanel::Start() {
    for (auto [button, size] : Batches)
        OnClick(button, [this, count = size] { RegisterGemsMan(count); });
    for (Object* tab : At("Levels").Children())
        tab->OnClick([this, chosen = FirstMerchantLevel + tab->Index()] { ChooseLevel(chosen); });
}

void GemMerchantPanel::Shown() {
    Game().ShowTip("角色的宝石在当前版本作用不大，不要刻意升宝石的等级，随缘就好");
    RegisterGemsMan(1);
}

void GemMerchantPanel::RegisterGemsMan(int count) {
    shift = count;
    if (GemsAtOnce(level, shift) != shift)
        Game().ShowRollTip("不支持批量兑换");
    Fill();
}

void GemMerchantPanel::ChooseLevel(int chosen) {
    level = chosen;
    Fill();
}

void GemMerchantPanel::Fill() {
    int count = GemsAtOnce(level, shift);
    for (auto [button, size] : Batches)
        Mark(At(button), size == count);
    ChooseTab(At("Levels"), "Level" + numbers::Text(level));
    ShowGemGrid(At("Gems"), level, [this](const Item& gem) { Gem(gem); });
    SetText("MatCount", "宝石积分:" + ConvertNum2(Player::current->log->GemstoneScore()));
    // All kinds of a level cost the same.
    if (const Item* gem = FindGem(1, level))
        SetText("Terms", "兑换" + numbers::Text(count) + "颗  " + MerchantTerms(*gem, count));
}

void GemMerchantPanel::Gem(const Item& gem) {
    if (At("Toggle").Get<Toggle>()->On())
        BuyGems(gem, GemsAtOnce(level, shift));
    else
        AskForGems(gem, GemsAtOnce(level, shift));
}
