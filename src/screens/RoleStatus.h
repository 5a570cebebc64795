#pragma once
#include "shell/Panel.h"
#include <string>

class Button;

// The role's first page: what it wears and owns, and over it the sheet with all its values.
class RoleStatus : public Panel {
public:
    void Enter() override;
    void Shown() override { UpdatePlayerInformation(false); }
    void EnergyReturned() override { UpdatePlayerInformation(false); }
    void RoleChanged(bool details) override { UpdatePlayerInformation(details); }

    // Fills the page if it can be seen. With `details`, opens the sheet with all values.
    void UpdatePlayerInformation(bool details);

private:
    void OpenDetails();
    void CloseDetails();
    void ShowDetails(const Player& role);
    void ShowSlot(int slot);
    void ShowEquipment(int slot);

    std::string cameFrom = "Role"; // the tab that was open before the sheet
    Button* pageBefore = nullptr;  // the button of the page that was open there
};
