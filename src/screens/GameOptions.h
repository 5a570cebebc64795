#pragma once
#include "engine/Component.h"

// The home panel's settings: what fights, their lists and the log do by themselves. The role takes some of them along;
// the others belong to the device.
class GameOptions : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    void SetResolution(const std::string& typed);
    void SetLogCount(const std::string& typed);
};
