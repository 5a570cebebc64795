/*
 * Passes the game's requests to the phone application if there is one, and otherwise answers them
 * itself or through Application. A login is asynchronous: ReqEnterGame keeps the callback, and
 * RespEnterGame hands it the result later. The object survives scene changes, so a waiting
 * callback does too.
 */
#include "shell/SdkMng.h"
#include "engine/Application.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "model/GameConfig.h"

namespace {
constexpr auto DeviceKey = "deviceUniqueIdentifier";
}

void SdkMng::Init() {
    // The first bridge stays the only one; a later one neither replaces it nor is kept.
    if (Instance)
        return;
    Instance = this;
    node.KeepAcrossScenes();
}

void SdkMng::Destroyed() {
    if (Instance == this)
        Instance = nullptr;
}

void SdkMng::ReqEnterGame(std::function<void(std::string)> callback) {
    bool asksPhone = GameConfig::androidHaveSdk() && context;
    if (!asksPhone && !GameConfig::isIos()) {
        callback("");
        return;
    }
    delEnter = std::move(callback);
    // While a login is running, a further request only replaces the callback and doesn't ask the
    // phone again.
    if (!std::exchange(isLogining, true) && asksPhone)
        context->ReqLogin(" ");
}

void SdkMng::RespEnterGame(const std::string& result) {
    constexpr int Refused = 1;
    isLogining = false;
    // Taken out before it is called, so it runs once and may itself start a new login. After a
    // refusal it is dropped without a call, and the next ReqEnterGame asks anew.
    auto callback = std::exchange(delEnter, nullptr);
    bool refused = GameConfig::isAndroid() && numbers::ParseInt(result) == Refused;
    if (callback && !refused)
        callback(result);
}

void SdkMng::ReqQuitGame() {
    if (GameConfig::androidHaveSdk() && context)
        context->QuitGame("");
    else
        Application::Quit();
}

void SdkMng::RespQuitGame(const std::string&) {
    Application::Quit();
}

std::string SdkMng::getDevideId() {
    std::string known = Preferences::GetText(DeviceKey);
    if (known.empty()) {
        known = Application::DeviceIdentifier();
        Preferences::SetText(DeviceKey, known);
    }
    return known;
}

std::string SdkMng::RequestReadClipboard() {
    std::string text = Application::Clipboard();
    // On Android the text read above only decides whether the phone side is asked; an empty one,
    // or no phone side, gives the hint instead.
    if (GameConfig::isAndroid())
        text = text.empty() || !context ? "在群里回复礼包可获取最新礼包码" : context->RequestReadClipboard();
    // Callers get the word "log" in place of an empty text.
    return text.empty() ? "log" : text;
}

void SdkMng::RequestWriteClipboard(const std::string& text) {
    if (GameConfig::isAndroid() && context)
        context->RequestWriteClipboard(text);
    else if (!GameConfig::isIos())
        Application::SetClipboard(text);
}
