#pragma once
#include "engine/Component.h"
#include "equipment/Elements.h"

// The window in which the gems of one stack are turned into another element, one a press.
class ElementPanel : public Component {
public:
    void ChangeStone(const Item& chosen);
    void Start() override;

private:
    void Fill();

    Item gem;
};

// The list that leads to it: the bag's best locked element gems.
class ElementList : public Component {
public:
    void Shown() override;
};
