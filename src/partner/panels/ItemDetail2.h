#pragma once
#include "partner/panels/Page.h"

namespace partner {

// The window that shows one stack of the bag, from which the item is used.
class ItemDetail2 : public Page {
public:
    void Start() override;
    void Fill() override;

    void Open(const std::string& id);

private:
    void ToggleFavourite();
    void Use();

    std::string curItem;
};

}
