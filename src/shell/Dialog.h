#pragma once
#include "engine/Component.h"

// The template of all dialogs: its buttons close it before they do what the caller gave them to do.
class Dialog : public Component {
public:
    void Created() override;
};
