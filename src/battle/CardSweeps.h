#pragma once
#include "engine/Component.h"

// Turns hundreds of refresh cards at once into what their stages would bring, without lists or fights. Each kind of
// card has a button on the home panel's event tab.
class CardSweeps : public Component {
public:
    void Start() override;
    void Shown() override;

    // Each uses up the full batches of one kind of card in the bag: for bosses, copies or secret realms. Some are left
    // over when the role has too many ingots, or too few.
    static void VBos();
    static void Vcopy();
    static void VSpe();
};
