#pragma once
#include "engine/Component.h"
#include "server/LoginRole.h"
#include "server/LoginScreen.h"

// The login scene's screen: what the game is waiting for, and the way into the main scene.
class Loading final : public Component, public LoginScreen {
public:
    std::string loadName = "Start 2";

    void Created() override { current = this; }
    void Destroyed() override;

    void ShowProgress(const std::string& what, float part) override;
    void ShowFailure(const std::string& reason, std::function<void()> again) override;
    void ShowAccount(const std::string& account) override;
    void ShowNewAccount(const std::string& account, const std::string& password) override;
    void LoggedIn() override;

private:
    void AskWhichCopy();
    void OfferCopy(const std::string& button, LoginRole::Copy copy, const std::string& role);
    Task GoOnWith(LoginRole::Copy chosen);
    void startGame();
};
