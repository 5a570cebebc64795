#pragma once
#include "engine/Component.h"
#include <functional>
#include <memory>
#include <string>

// What the game can ask of the phone application around it, which answers by calling SdkMng.
class PhoneSide {
public:
    virtual ~PhoneSide() = default;
    virtual void ReqLogin(const std::string& argument) = 0;
    virtual void QuitGame(const std::string& argument) = 0;
    virtual std::string RequestReadClipboard() = 0;
    virtual void RequestWriteClipboard(const std::string& text) = 0;
};

// The bridge to the phone. It sits on the kept object "sdk".
class SdkMng : public Component {
public:
    static inline SdkMng* Instance = nullptr;

    void Init();
    void Destroyed() override;

    void ReqEnterGame(std::function<void(std::string)> callback);
    void RespEnterGame(const std::string& result);
    void ReqQuitGame();
    void RespQuitGame(const std::string& anything);

    // Application::DeviceIdentifier as it was at the first call, kept in the preferences: the device account is derived
    // from it.
    static std::string getDevideId();

    std::string RequestReadClipboard();
    void RequestWriteClipboard(const std::string& text);

    std::unique_ptr<PhoneSide> context; // always none: there are no builds for phones

private:
    std::function<void(std::string)> delEnter;
    bool isLogining = false;
};
