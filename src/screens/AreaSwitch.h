#pragma once
#include "shell/Panel.h"

// Lets the player leave the area, or this device's account. Both need a typed phrase, since they can't be undone.
class AreaSwitch : public Panel {
public:
    void Created() override;
    void CClose();         // opens the list of areas
    static void CClose2(); // opens the account change
    static void SelectArea(int area);

private:
    static void OfferNewestArea(); // to a role too young for its old area; needs no phrase
    static Task SwitchArea(int area);
    static void ChangeAccount(const std::string& typed);
};
