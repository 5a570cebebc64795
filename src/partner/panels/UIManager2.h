#pragma once
#include "partner/panels/Page.h"

namespace partner {

// The partner's screen: its top bar and its own tabs. It lies over the role's open tab, whose fights go on.
class UIManager2 : public Page {
public:
    void Enter() override;
    void Start() override;
    void TabChosen(const std::string& tab) override;
    void LockForMaintenance() override { node.Hide(); }
    void Fill() override;

    std::string oldSelect = "Fight"; // the tab selected last

    void SelectionDownFunction(const std::string& nowselect);
    // Shows the bag without leaving the fight's tab, so that speed items can be used.
    void OpenBagInFight();
    // Returns to the role's open tab.
    void Leave();

private:
    void Open();
    void Close();
    void CopyId();

    bool getxiulian = false; // whether the tab "Role" was opened; the first time, it settles the seclusion
};

}
