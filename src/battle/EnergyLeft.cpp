/*
 * Writes the role's energy, rounded down to whole points, into its node when shown and when energy
 * returns, provided a role exists and the node is visible.
 */
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "shell/Panel.h"
#include <cmath>

namespace {
// Shows the role's energy below the lists of maps.
class EnergyLeft : public Panel {
public:
    void Shown() override { EnergyReturned(); }
    void EnergyReturned() override {
        if (Player::current && node.IsVisible())
            node.SetText("精力 " + ConvertNum2(std::floor(static_cast<double>(Player::current->Energy()))));
    }
};

const Registered<EnergyLeft> registered{"EnergyLeft"};
}
