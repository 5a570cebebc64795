#pragma once
#include "partner/panels/Page.h"

namespace partner {

// One stack of the bag, and its use.
class ItemDetail2 : public Page {
public:
    void Start() override;
    void Fill() override;

    void Open(const std::string& id);

private:
    void Collect();
    void Use();

    std::string curItem;
};

}
