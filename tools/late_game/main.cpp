#include "LateGame.h"
#include "engine/Application.h"
#include "engine/Random.h"
#include "engine/Resources.h"
#include "inventory/Knapsack.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "persistence/PlayerInfo.h"
#include "shell/UIManager.h"
#include <iostream>

// Writes the save of a late role with a full bag into a home folder, to look at panels with it:
//
//     build/dev/bin/late_game /tmp/late && ./drive --home /tmp/late
int main(int count, char** words) {
    if (count != 2) {
        std::cerr << "The folder for the save is missing.\n";
        return 1;
    }
    Application::Set("home", words[1]);
    Random::Seed(1);
    LoadConfig::Init(Resources::Text);
    auto role = LateRole();
    role->nickName = "云中剑客";
    role->log->version = Application::Version();
    role->log->maxItemBagCount = 500;
    role->SetGold(8'632'000);
    role->SetyB(15'420);

    Object scene;
    scene.Hide(); // nothing starts
    auto& bag = scene.Add<Knapsack>();
    auto& game = scene.Add<UIManager>();
    game.knapsack = &bag;
    FillBag(bag);
    role->CalculateBaseAttribute();
    PlayerInfo::ReadGame(true);
    auto texts = game.GetSaveInfo();
    if (PlayerInfo::SaveGame(texts.player, texts.equipment, texts.bag))
        return 0;
    std::cerr << "The save can't be written.\n";
    return 1;
}
