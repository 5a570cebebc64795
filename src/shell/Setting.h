#pragma once
#include "engine/Component.h"

// The small window behind the top bar's settings button.
class Setting : public Component {
public:
    // Set before the game goes back to the login scene to read the cloud copy; the next login then takes that copy.
    static inline bool cloud = false;

    // The button pressed last. The cloud buttons overwrite a save, so they act on the second press in a row only.
    std::string previousExitState = "a";

    void Init();
    void Shown() override;

private:
    void Sign();
    void Help();
    void ReadToCloud();
    void SaveToCloud();
    void ClearAll();
    bool PressedTwice(const std::string& button);
};
