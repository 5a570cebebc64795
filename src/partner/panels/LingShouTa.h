#pragma once
#include "partner/panels/Page.h"

namespace partner {

// The spirit-beast tower's card on the page of events, and the climb that it starts.
class LingShouTa : public Page {
public:
    void Start() override;
    void Fill() override;

    // Ends the climb after the floor that is being shown.
    void StopClimbing() { climbing = false; }

private:
    void StartFight();
    Task Climb();

    bool climbing = false;
};

}
