#pragma once
#include "partner/panels/Page.h"

namespace partner {

// The partner's fight tab: its lists of stages and the fight itself, one at a time.
class FightPage : public Page {
public:
    void Start() override;
    void Fill() override;

    // Opens the page of that name.
    void SelectFunction(const std::string& page);

private:
    void ViewMonsterATT();
};

}
