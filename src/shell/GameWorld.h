#pragma once
#include "model/World.h"

// Binds the rules to the running game.
class GameWorld : public World {
public:
    void ShowTip(const std::string& text) override;
    void ShowRollTip(const std::string& text) override;
    void QuestionLog(int code, const std::string& text) override;
    void ShowGuide(const std::string& text, bool leftAligned, bool quickToolsOnTop) override;
    void ChangeArt() override;
    void UpdateTopUI(bool down, bool calculation) override;
    void UpdatePlayerInformation(bool details) override;
    void SaveGame(bool cloud) override;
    bool SellLog() override;
    std::int64_t Now() override;
    std::string DeviceIdentifier() override;
    bool TestVersion() override;
    std::string HallOfFame() override;
};
