#pragma once
#include "shell/Panel.h"

// Leaving the area, or this device's account. Both ask for a typed phrase: they can't be taken back.
class AreaSwitch : public Panel {
public:
    void Created() override;
    void CClose();         // opens the list of areas
    static void CClose2(); // opens the account change
    static void SelectArea(int area);

private:
    static void OfferNewestArea(); // to whom an old area is closed: without the phrase
    static Task SwitchArea(int area);
    static void ChangeAccount(const std::string& typed);
};
