#pragma once
#include "shell/LivePanel.h"

// What the home's event tab offers for pieces and gems: the gem merchant and the one-key blessing.
class EquipmentOffers : public LivePanel {
public:
    void Start() override;

private:
    void Fill() override;
};
