#pragma once
#include "shell/Panel.h"

// What the home's event tab offers for pieces and gems: the gem merchant and the one-key blessing.
class EquipmentOffers : public Panel {
public:
    void Start() override;
    void Shown() override;
    void RoleChanged(bool details) override;
};
