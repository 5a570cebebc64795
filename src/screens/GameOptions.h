#pragma once
#include "engine/Controls.h"

// The home panel's settings: what fights, their lists and the log do by themselves. Some are saved with the role, some
// belong to the device, and the affixes wanted from reforging aren't kept.
class GameOptions : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    struct RoleSwitch;
    static std::vector<RoleSwitch> RoleSwitches();

    Toggle& Switch(const std::string& option);
    InputField& Field(const std::string& option);
    Toggle& Attribute(std::size_t number);

    void Change(const RoleSwitch& one, bool on);
    void SelectAll(bool state);
    void SetResolution(const std::string& typed);
    void SetLogCount(const std::string& typed);

    int selectC = 0; // how often the page was opened; the first time, its opening dialog says enough
};
