#pragma once
#include "engine/Component.h"

// Refresh cards by the hundred, for what all their stages would bring: no lists, no fights. Each kind is a button on
// the home panel's event tab.
class CardSweeps : public Component {
public:
    void Start() override;
    void Shown() override;

    // All full batches of cards that the bag holds: bosses, copies or secret realms.
    static void VBos();
    static void Vcopy();
    static void VSpe();
};
