#pragma once
#include "engine/Component.h"
#include <string>

// The login scene's screen: what the game is waiting for, and the way into the main scene.
class Loading : public Component {
public:
    std::string loadName = "Start 2";

    void startGame();

    // The line under the bar, and how far the start has come, 0 to 1.
    void ShowProgress(const std::string& what, float part);
    // Says what went wrong and offers to try again.
    void ShowFailure(const std::string& reason, std::function<void()> again);
};
