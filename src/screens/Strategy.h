#pragma once
#include "engine/Component.h"
#include <string>
#include <vector>

// The guide: a button for each topic, and the chosen topic's page. The texts come from data/guide.
class Strategy : public Component {
public:
    void Start() override;
    // Opens it at the page for beginners.
    void ShowBeginning();
    void ShowContent(const std::string& content);

private:
    std::vector<std::string> pages;
};
