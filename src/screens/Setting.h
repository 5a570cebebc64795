#pragma once
#include "server/WaitNote.h"
#include "shell/Panel.h"
#include <optional>

// The small window behind the top bar's settings button.
class Setting : public Panel {
public:
    void Enter() override;
    void Shown() override;
    void Uploaded(bool taken) override;

private:
    void Sign();
    void Help();
    void ReadToCloud();
    void SaveToCloud();
    void ClearAll();
    bool PressedTwice(const std::string& button);

    // The button pressed last. The cloud buttons overwrite a save, so they act only on the second press in a row.
    std::string previousExitState = "a";
    bool uploading = false;           // the player has confirmed an upload, and waits for the answer
    std::optional<WaitNote> waitNote; // tells him so when it takes long
};
