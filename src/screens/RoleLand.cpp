#include "engine/Component.h"

namespace {

// Shows the role's own land behind its page, instead of the land that all other pages share.
class RoleLand : public Component {
public:
    void Shown() override { ShowOwn(true); }
    void Hidden() override { ShowOwn(false); }

private:
    void ShowOwn(bool own) {
        if (!node.IsAlive())
            return;
        Object& lands = node.Root().At("BG");
        lands.At("big").Show(!own);
        lands.At("smallA").Show(own);
        lands.At("smallB").Show(own);
    }
};

const Registered<RoleLand> registered{"RoleLand"};

}
