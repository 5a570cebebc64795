#pragma once
#include "shell/LivePanel.h"

// The card on the home's event tab that shows what the next realm requires and, once the role is at its door, the
// button to break through.
class Breakthrough : public LivePanel {
public:
    void Start() override;
    void Shown() override;

    // Leaves the event tab when the third breakthrough is on offer there. Called after an accessory was made or raised.
    static void CloseTransfer();

private:
    void Fill() override;
    void ListNeeds(const Player& role);
    void Transfer();
};
