#pragma once
#include "engine/Component.h"

// A placeholder for the achievements, which don't exist yet. No scene uses it.
class Achievement : public Component {
public:
    void Init() { node.Hide(); }
    void ShowAchievement(int id);

    int level = 1, score = 1;
    std::vector<std::string> title;
    bool appease = false;
    std::string condition;
    using Menu = std::vector<std::vector<std::string>>;
    std::vector<Menu> menulist{Menu(1)};
};
