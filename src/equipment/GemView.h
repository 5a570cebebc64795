#pragma once
#include "engine/Component.h"
#include "model/Gems.h"
#include <optional>

class Player;

// The window "ShowGem": all gems that a role wears, and their value. For the own role it takes them all out, or swaps
// them for a preset.
class GemView : public Component {
public:
    static inline GemView* instance = nullptr;
    static constexpr float FirstLevel = 31;

    // Another player's role is only looked at. It may lack anything, and isn't needed after the call.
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
