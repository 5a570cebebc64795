/*
 * Lists the gems of levels 6 to 15 in one dropdown per level and sells the chosen one. The batch
 * buttons set `shift`, from which RegisterGemsMan rebuilds the list entries and the prices, with
 * GemsAtOnce deciding how much of the batch a level allows. Choosing an entry leads to Gem, which
 * buys at once if the toggle is on and asks first otherwise. Showing the panel goes back to single
 * gems.
 */
#include "equipment/GemMerchantPanel.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "equipment/GemMerchant.h"
#include "model/Gems.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "shell/ZederAvar.h"

namespace {
constexpr std::pair<const char*, int> Batches[] = {{"One", 1}, {"Ten", 10}, {"Hundred", 100}};

// Kinds that have no gem of this level are left out, so a position in the result isn't the kind's
// number. AddDic and Gem both depend on this order.
std::vector<const Item*> GemsOfLevel(int level) {
    std::vector<const Item*> gems;
    for (int kind = 1; kind <= GemKinds; kind++)
        if (const Item* gem = FindGem(kind, level))
            gems.push_back(gem);
    return gems;
}

const Registered<GemMerchantPanel> registered{"GemMerchantPanel"};
}

void GemMerchantPanel::Start() {
    for (auto [button, size] : Batches)
        OnClick(button, [this, count = size] { RegisterGemsMan(count); });
    for (int level = FirstMerchantLevel; level <= LastMerchantLevel; level++)
        ListOf(level).onChange.Add([this, level](int entry) { Gem(level, entry); });
}

void GemMerchantPanel::Shown() {
    ZederAvar::instance->notifier->Introduce("角色的宝石在当前版本作用不大，不要刻意升宝石的等级，随缘就好");
    RegisterGemsMan(1);
}

void GemMerchantPanel::RegisterGemsMan(int count) {
    shift = count;
    // The last level sells one at a time, so a batch of 10 gives 1 here and brings the tip. Lower
    // levels still get the batch.
    if (GemsAtOnce(LastMerchantLevel, shift) != shift)
        Game().ShowRollTip("不支持批量兑换");
    for (auto [button, size] : Batches)
        SetChosen(At(button), size == shift);
    for (int level = FirstMerchantLevel; level <= LastMerchantLevel; level++)
        AddDic(level);
    Fill();
}

// A dropdown only reports changes. So it returns to a first entry that isn't a gem, and any gem can be chosen, even
// twice in a row.
void GemMerchantPanel::AddDic(int level) {
    std::vector<std::string> entries{"选择要兑换的" + numbers::Text(level) + "级宝石"};
    for (const Item* gem : GemsOfLevel(level))
        entries.push_back(MerchantEntry(*gem, GemsAtOnce(level, shift)));
    ListOf(level).SetOptions(std::move(entries));
    ListOf(level).SetQuietly(0);
}

void GemMerchantPanel::Fill() {
    SetText("Hundred/MatCount", "宝石积分:" + ConvertNum2(Player::current->log->GemstoneScore()));
    // All kinds of a level cost the same.
    for (int level = FirstMerchantLevel; level <= LastMerchantLevel; level++)
        if (const Item* gem = FindGem(1, level))
            SetText("Terms" + numbers::Text(level), MerchantTerms(*gem, GemsAtOnce(level, shift)));
}

void GemMerchantPanel::Gem(int level, int entry) {
    ListOf(level).SetQuietly(0);
    // Entry 0 is the prompt and entry 1 the first gem. Entry 0 must not get here, as `at` would
    // throw.
    const Item& gem = *GemsOfLevel(level).at(entry - 1);
    if (At("Toggle").Get<Toggle>()->IsOn())
        BuyGems(gem, GemsAtOnce(level, shift));
    else
        AskForGems(gem, GemsAtOnce(level, shift));
}

Dropdown& GemMerchantPanel::ListOf(int level) {
    return *At("Dropdown" + numbers::Text(level)).Get<Dropdown>();
}
