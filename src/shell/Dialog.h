#pragma once
#include "engine/Component.h"

// The template of all dialogs. Its buttons close it before they do what the caller gave them to do; only the one that
// copies the text leaves it open.
class Dialog : public Component {
public:
    void Created() override;
};
