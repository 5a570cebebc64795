#pragma once
#include "engine/Component.h"
#include "equipment/Elements.h"

// The window in which the gems of one stack are turned into another element, one per press.
class ElementPanel : public Component {
public:
    void ChangeStone(const Item& chosen);
    void Start() override;

private:
    void Fill();

    Item gem;
};

// The list of the bag's best locked element gems, which opens the ElementPanel for one of them.
class ElementList : public Component {
public:
    void Shown() override;
};
