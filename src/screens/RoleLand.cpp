#include "engine/Component.h"

namespace {

// On the page that has the role's own land behind it, in the place of the one that all other pages share.
class RoleLand : public Component {
public:
    void Shown() override { ShowOwn(true); }
    void Hidden() override { ShowOwn(false); }

private:
    void ShowOwn(bool own) {
        if (!node.Alive())
            return;
        Object& lands = node.Root().At("BG");
        lands.At("big").Show(!own);
        lands.At("smallA").Show(own);
        lands.At("smallB").Show(own);
    }
};

const Registered<RoleLand> registered{"RoleLand"};

}
