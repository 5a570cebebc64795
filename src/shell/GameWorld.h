/*
 * Implements the World interface with the shell's controllers, so that the model's rules reach the
 * screen, the saves and the clock without knowing them. The one state kept here is the guild's
 * bonus, which is static and so shared by all code that uses the class.
 */
#pragma once
#include "model/GangBonus.h"
#include "model/World.h"
#include <optional>

// Binds the rules to the running game.
class GameWorld : public World {
public:
    static inline std::optional<GangBonus> gang; // the guild's hall keeps it up to date

    void ShowTip(const std::string& text) override;
    void ShowDialog(const Message& message) override;
    void ShowInTurn(const std::string& text) override;
    void ShowRollTip(const std::string& text) override;
    void Stamp(SealKind kind) override;
    void QuestionLog(int code, const std::string& text) override;
    void ShowGuide(const std::string& text, bool leftAligned, bool quickToolsOnTop) override;
    void Ask(Question question) override;
    void OfferInDialog(const std::string& label, std::function<void()> action) override;
    void ChangeArt() override;
    void UpdateTopUI(bool down, bool calculation) override;
    void UpdatePlayerInformation(bool details) override;
    void SaveGame(bool cloud) override;
    void SaveSoon() override;
    void Autosave(bool cloud) override;
    void Uploaded(bool taken) override;
    void SelectDownFuction(const std::string& tab) override;
    void PanelState(bool blocked) override;
    void ShowOrHideWaitPanel(bool show, const std::string& info) override;
    void SetTime(int speed) override;
    std::int64_t Now() override;
    std::string DeviceIdentifier() override;
    bool TestVersion() override;
    // Points into the shared optional itself: null while there is no bonus, and no longer valid
    // once the optional is emptied. Ask again instead of keeping the pointer.
    const GangBonus* Gang() override { return gang ? &*gang : nullptr; }
    std::string HallOfFame() override;
};
