#include "Bench.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Files.h"
#include "engine/Layouter.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "inventory/ItemDetail.h"
#include "inventory/Knapsack.h"
#include "model/Player.h"
#include "persistence/EncryptionCode.h"
#include "persistence/PlayerInfo.h"
#include "server/LoginRole.h"
#include "shell/SdkMng.h"
#include "shell/UIManager.h"
#include "tools/late_game/LateGame.h"

namespace {

void Frame() {
    Scene::Advance(1.0 / 60);
    Screen::Current()->Paint();
}

// The main scene without a game server.
void OpenGame(const std::string& home) {
    Application::Set("home", home);
    Application::Set("sound", "off");
    Object& sdk = Scene::Create("sdk");
    sdk.Hide();
    sdk.Add<SdkMng>().Init();
    LoginRole::instance = &sdk.Add<LoginRole>();
    PlayerInfo::ReadGame(true);
    Scene::Load("Start 2");
    Frame();
}

}

void MeasureBag() {
    auto screen = Screen::InMemory(540, 960);
    TemporaryFolder home;
    WriteLateGame(home.path);
    OpenGame(home.path);
    Knapsack& bag = *Knapsack::instance;
    UIManager::instance->SelectDownFuction("Article");
    std::string input =
        std::to_string(bag.itemList.size()) + " stacks, " + std::to_string(bag.equipmentList.size()) + " pieces";

    Time(
        "another tab of the bag",
        [&, gems = false]() mutable {
            bag.OpenKnapsack((gems = !gems) ? Knapsack::GemTab : Knapsack::EquipmentTab);
            Frame();
        },
        input);
    bag.OpenKnapsack(Knapsack::GemTab);
    Time(
        "the next page of the bag",
        [&, next = false]() mutable {
            UIManager::instance->tran->At((next = !next) ? "Article/Down" : "Article/Up").Get<Button>()->Press();
            Frame();
        },
        input);
    Object& view = UIManager::instance->tran->At("Article/Viewport");
    Time(
        "a frame in which the bag scrolls",
        [&, at = 0]() mutable {
            Layouter::Scroll(view, static_cast<float>(at = (at + 7) % 100));
            Frame();
        },
        input);
    Time(
        "a piece opened",
        [&, n = 0U]() mutable {
            ItemDetail::instance->ShowEquipment(bag.equipmentList[++n % bag.equipmentList.size()], ItemState::Knapsack);
            Frame();
        },
        input);

    Time(
        "a save after a change of the role", [] { UIManager::instance->SaveGame(false); }, input);
    Time(
        "a save after a change of the bag",
        [&] {
            bag.itemList[0]->count++;
            bag.equipmentList[0]->lvv++;
            UIManager::instance->SaveGame(false);
        },
        input);
    auto [role, equipment, items] = UIManager::instance->GetSaveInfo();
    std::string texts[] = {UnpackText(role).value(), UnpackText(equipment).value(), UnpackText(items).value()};
    Time(
        "compressing the texts of that save",
        [&] {
            for (const std::string& text : texts)
                EncryptionCode::CompressString(text);
        },
        std::to_string((texts[0].size() + texts[1].size() + texts[2].size()) / 1000) + " kB");
    Scene::Close();
}
