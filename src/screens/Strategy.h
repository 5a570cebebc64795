#pragma once
#include "engine/Component.h"
#include <string>

// The guide's page: one long text.
class Strategy : public Component {
public:
    void Start() override;
    void ShowContent(const std::string& content);
};
