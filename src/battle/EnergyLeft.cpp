#include "engine/Component.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include <cmath>

namespace {
// The role's energy, on a text below the lists of maps. It looks once a second, as energy comes back without a word to
// the panels.
class EnergyLeft : public Component {
public:
    void Shown() override { Run(KeepTrue()); }

private:
    Task KeepTrue() {
        while (true) {
            if (Player::current)
                node.SetText("精力 " + ConvertNum2(std::floor(static_cast<double>(Player::current->Energy()))));
            co_await RealSeconds(1);
        }
    }
};

const Registered<EnergyLeft> registered{"EnergyLeft"};
}
