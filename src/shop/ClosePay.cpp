/*
 * Decides once, when a node is created, whether its way to a purchase shows.
 */
#include "shop/ClosePay.h"
#include "model/GameConfig.h"

namespace {
const Registered<ClosePay> registered{"ClosePay"};
}

bool ShowPayBtn() {
    return GameConfig::IOS() || GameConfig::Payments();
}

void ClosePay::Created() {
    if (!ShowPayBtn())
        node.Hide();
}
