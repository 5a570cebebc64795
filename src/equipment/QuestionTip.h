#pragma once
#include "engine/Component.h"

// The question marks of the pages on which a worn piece is worked on.
class QuestionTip : public Component {
public:
    void Start() override;
};
