/*
 * Passes what the rules ask for on to the controllers of the running scene. Messages and questions
 * go to the notifier that ZederAvar holds, saving and page changes to UIManager, and news that
 * concerns panels is sent through Panel::Tell. A request whose controller is missing is dropped
 * without an error, and a query then gets 0 or an empty string, so the rules can run in a scene
 * without them.
 */
#include "shell/GameWorld.h"
#include "model/GameConfig.h"
#include "server/LoginRole.h"
#include "shell/Panel.h"
#include "shell/SdkMng.h"
#include "shell/Seal.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"

// The controllers may be missing: in the login scene there is no UIManager, and between two scenes no ZederAvar either.

void GameWorld::ShowTip(const std::string& text) {
    ShowDialog({text});
}

void GameWorld::ShowDialog(const Message& message) {
    if (ZederAvar::instance)
        ZederAvar::instance->notifier->Show(message);
}

// Unlike ShowDialog, this doesn't replace an open dialog: the text waits until none is open, and
// is dropped if the same text is already waiting.
void GameWorld::ShowInTurn(const std::string& text) {
    if (ZederAvar::instance)
        ZederAvar::instance->notifier->ShowInTurn({text});
}

void GameWorld::ShowRollTip(const std::string& text) {
    if (ZederAvar::instance)
        ZederAvar::instance->notifier->ShowRollTip(text);
}

void GameWorld::Stamp(SealKind kind) {
    if (Seal::instance && !noshowtip)
        Seal::instance->Press(kind);
}

void GameWorld::QuestionLog(int code, const std::string& text) {
    if (ZederAvar::instance)
        ZederAvar::instance->notifier->QuestionLog(code, text);
}

// The advice is insistent, so the area beside its dialog can't be pressed. The notifier logs it
// unless it repeats the last advice. The panels are told even when there is no notifier to show
// the text.
void GameWorld::ShowGuide(const std::string& text, bool leftAligned, bool quickToolsOnTop) {
    if (ZederAvar::instance)
        ZederAvar::instance->notifier->Advise(
            {.text = text, .title = "村长", .insistent = true, .leftAligned = leftAligned});
    if (quickToolsOnTop)
        Panel::Tell(&Panel::ToolsPointedAt);
}

// Without a notifier the question is dropped and its action never runs, so callers can't count on
// an answer.
void GameWorld::Ask(Question question) {
    if (ZederAvar::instance)
        ZederAvar::instance->notifier->Ask(std::move(question));
}

// Call it after the dialog has been shown: the notifier puts the button on its current dialog, and
// does nothing if it has none.
void GameWorld::OfferInDialog(const std::string& label, std::function<void()> action) {
    if (ZederAvar::instance)
        ZederAvar::instance->notifier->OfferInDialog(label, std::move(action));
}

void GameWorld::ChangeArt() {
    Panel::Tell(&Panel::SectWanted);
}

void GameWorld::UpdateTopUI(bool down, bool calculation) {
    if (UIManager::instance)
        UIManager::instance->UpdateTopUI(down, calculation);
}

void GameWorld::UpdatePlayerInformation(bool details) {
    Panel::Tell(&Panel::RoleChanged, details);
}

void GameWorld::SaveGame(bool cloud) {
    if (UIManager::instance)
        UIManager::instance->SaveGame(cloud);
}

void GameWorld::SaveSoon() {
    if (UIManager::instance)
        UIManager::instance->SaveSoon();
}

void GameWorld::Autosave(bool cloud) {
    if (UIManager::instance)
        UIManager::instance->SaveGame(cloud, LoginRole::By::Game);
}

void GameWorld::Uploaded(bool taken) {
    Panel::Tell(&Panel::Uploaded, taken);
}

void GameWorld::SelectDownFuction(const std::string& tab) {
    if (UIManager::instance)
        UIManager::instance->SelectDownFuction(tab);
}

void GameWorld::PanelState(bool blocked) {
    if (UIManager::instance)
        UIManager::instance->PanelState(blocked);
}

void GameWorld::ShowOrHideWaitPanel(bool show, const std::string& info) {
    if (UIManager::instance)
        UIManager::instance->ShowOrHideWaitPanel(show, info);
}

void GameWorld::SetTime(int speed) {
    if (UIManager::instance)
        UIManager::instance->SetTime(speed);
}

// 0 means that there is no LoginRole to ask, not a moment in time.
std::int64_t GameWorld::Now() {
    return LoginRole::instance ? LoginRole::instance->Now() : 0;
}

std::string GameWorld::DeviceIdentifier() {
    return SdkMng::getDevideId();
}

bool GameWorld::TestVersion() {
    return GameConfig::TestVersion();
}

std::string GameWorld::HallOfFame() {
    return ZederAvar::instance ? ZederAvar::instance->hof : "";
}
