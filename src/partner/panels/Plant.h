#pragma once
#include "shell/Panel.h"

namespace partner {

// Settles the seclusion by the server's clock. Its object is never hidden, or the wait for the server would end.
class Plant : public Panel {
public:
    void PlantIE();

private:
    Task AskAndSettle();

    bool asking = false;
};

}
