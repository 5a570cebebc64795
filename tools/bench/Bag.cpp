/*
 * Measures the bag as a player with a late save meets it: switching tabs, turning pages, opening a
 * piece and saving. All steps work on the same scene in turn, so each starts from the panel and
 * the bag that the one before left behind. The screen steps include a frame, so that layout and
 * painting count too.
 */
#include "Bench.h"
#include "LateScene.h"
#include "engine/Controls.h"
#include "inventory/ItemDetail.h"
#include "inventory/KnapsackPanel.h"
#include "model/Player.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "shell/UIManager.h"

void MeasureBag() {
    LateScene scene;
    KnapsackPanel& panel = *KnapsackPanel::instance;
    Knapsack& bag = Player::current->bag;
    Game().SelectDownFuction("Article");
    std::string input =
        std::to_string(bag.itemList.size()) + " stacks, " + std::to_string(bag.equipmentList.size()) + " pieces";

    Time(
        "another tab of the bag",
        [&, gems = false]() mutable {
            // The flag lives on between runs, so each run opens the tab that isn't showing.
            panel.OpenKnapsack((gems = !gems) ? KnapsackPanel::GemTab : KnapsackPanel::EquipmentTab);
            Frame();
        },
        input);
    panel.OpenKnapsack(KnapsackPanel::GemTab);
    Time(
        "the next page of the bag",
        [&, next = false]() mutable {
            OnCanvas((next = !next) ? "Article/Down" : "Article/Up").Get<Button>()->Press();
            Frame();
        },
        input);
    Time(
        "a piece opened",
        [&, n = 0U]() mutable {
            // Walks through the pieces in turn, so that no run opens the piece already shown. The
            // list must not be empty, or the remainder would divide by zero.
            ItemDetail::instance->ShowEquipment(bag.equipmentList[++n % bag.equipmentList.size()], ItemState::Knapsack);
            Frame();
        },
        input);

    Time(
        "a save after a change of the role", [] { Game().SaveGame(false); }, input);
    Time(
        "a save after a change of the bag",
        [&] {
            // An item and a piece both change in each run, so neither list is the same as at the
            // last save.
            bag.itemList[0]->count++;
            bag.equipmentList[0]->lvv++;
            Game().SaveGame(false);
        },
        input);
    auto [role, equipment, items] = UIManager::instance->GetSaveInfo();
    // Unpacked once outside the measurement, so that the figure holds the compression alone. A
    // text that can't be unpacked throws here.
    std::string texts[] = {UnpackText(role).value(), UnpackText(equipment).value(), UnpackText(items).value()};
    Time(
        "compressing the texts of that save",
        [&] {
            for (const std::string& text : texts)
                EncryptionCode::CompressString(text);
        },
        std::to_string((texts[0].size() + texts[1].size() + texts[2].size()) / 1000) + " kB");
}
