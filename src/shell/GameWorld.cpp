#include "shell/GameWorld.h"
#include "engine/Layouter.h"
#include "screens/SelectArt.h"
#include "server/LoginRole.h"
#include "shell/SdkMng.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"

void GameWorld::ShowTip(const std::string& text) {
    if (ZederAvar::instance)
        ZederAvar::instance->ShowTip(text);
}

void GameWorld::ShowRollTip(const std::string& text) {
    if (ZederAvar::instance)
        ZederAvar::instance->ShowRollTip(text);
}

void GameWorld::QuestionLog(int code, const std::string& text) {
    if (ZederAvar::instance)
        ZederAvar::instance->QuestionLog(code, text);
}

// The advice is worth a moment: only its button puts it away.
void GameWorld::ShowGuide(const std::string& text, bool leftAligned, bool /*quickToolsOnTop*/) {
    if (!ZederAvar::instance || ZederAvar::noshowtip)
        return;
    ZederAvar::instance->ShowTip(text);
    Object& dialog = *ZederAvar::instance->go;
    dialog.At("Text (1)").SetText("村长");
    dialog.At("Beside").SetInteractable(false);
    if (leftAligned)
        Layouter::SetStyles(dialog.At("Image/Text"), "");
}

void GameWorld::ChangeArt() {
    if (UIManager::instance)
        UIManager::instance->tran->At("SelectArt").Get<SelectArt>()->ChangeArt();
}

void GameWorld::UpdateTopUI(bool down, bool calculation) {
    if (UIManager::instance)
        UIManager::instance->UpdateTopUI(down, calculation);
}

void GameWorld::UpdatePlayerInformation(bool details) {
    if (UIManager::instance)
        UIManager::instance->UpdatePlayerInformation(details);
}

void GameWorld::SaveGame(bool cloud) {
    if (UIManager::instance)
        UIManager::instance->SaveGame(cloud);
}

bool GameWorld::SellLog() {
    return ZederAvar::selllog;
}

std::int64_t GameWorld::Now() {
    return LoginRole::instance ? LoginRole::instance->Now() : 0;
}

std::string GameWorld::DeviceIdentifier() {
    return SdkMng::getDevideId();
}

bool GameWorld::TestVersion() {
    return ZederAvar::TestVersion();
}

std::string GameWorld::HallOfFame() {
    return ZederAvar::instance ? ZederAvar::instance->GetHof() : "";
}
