#pragma once
#include "shell/Panel.h"

namespace partner {

// Settles the seclusion by the server's clock. Its object is never hidden.
class Plant : public Panel {
public:
    void PlantIE();

private:
    Task AskAndSettle();

    bool asking = false;
};

}
