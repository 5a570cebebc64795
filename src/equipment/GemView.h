#pragma once
#include "engine/Component.h"
#include "model/Gems.h"
#include <optional>

class Player;

// The window "ShowGem": all gems that a role wears, and their value. The player's own can all be taken out, or swapped
// for a preset.
class GemView : public Component {
public:
    static inline GemView* instance = nullptr;
    static constexpr float FirstLevel = 31;

    // Shows the gems of a role. Unless it is the player's `own`, it can only be looked at; anything may be missing in
    // it, and it isn't needed after the call.
    void ViewGemAndHeart(const Player& role, bool own);
    void ShowOwn();

    void Created() override;
    void Destroyed() override;

private:
    void ShowOwner(const Player& role);
    void OneKeyGem();
    void RegisterTitle(int entry);
    void Act();

    std::optional<int> previewed; // the preset's level
};
