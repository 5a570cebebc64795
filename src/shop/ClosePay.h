#pragma once
#include "engine/Component.h"

// Whether purchases for money can be seen: on iOS, and wherever the setting "payments" is on.
bool ShowPayBtn();

// Marks what leads to a purchase for money: component="ClosePay". It is hidden where there are none.
class ClosePay : public Component {
public:
    void Created() override;
};
