#pragma once
#include "shell/Panel.h"
#include <string>

// The role's tab. It switches between its pages and keeps those closed that the role is too young for.
class RolePanel : public TabPage {
public:
    void Enter() override;
    void Hidden() override;
    void Open() override { SelectNode("State"); }
    // Shows one page of its bar, "State" when there is no such page.
    void SelectNode(const std::string& page);
};
