#pragma once
#include "shell/Panel.h"
#include <string>
#include <utility>
#include <vector>

class Player;

// The role's own pages: what it wears and how strong it is, its heart methods and skills.
class RolePanel : public TabPage {
public:
    void Enter() override;
    void RoleChanged(bool details) override { UpdatePlayerInformation(details); }
    void Open() override { SelectNode("State"); }
    // Shows one page: "State", "TheHeart", "Skill", "Blessing", "Meridians", "Gang" or "Activity".
    void SelectNode(const std::string& page);
    // The numbers of the State page; with details those that are rarely looked at open in a window of their own.
    void UpdatePlayerInformation(bool details);

private:
    using Lines = std::vector<std::pair<std::string, std::string>>;
    void Fill(const std::string& list, const Lines& lines);
    void ShowSlot(const Player& role, int slot);
    void ShowPiece(int slot);
};
