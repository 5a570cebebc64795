#include "model/NumberFormat.h"
#include "model/Player.h"
#include "shell/Panel.h"
#include <cmath>

namespace {
// The role's energy, on a text below the lists of maps.
class EnergyLeft : public Panel {
public:
    void Shown() override { EnergyReturned(); }
    void EnergyReturned() override {
        if (Player::current && node.Visible())
            node.SetText("精力 " + ConvertNum2(std::floor(static_cast<double>(Player::current->Energy()))));
    }
};

const Registered<EnergyLeft> registered{"EnergyLeft"};
}
