#pragma once
#include "engine/Component.h"
#include <optional>
#include <string_view>
#include <vector>

// The portraits of one sex in a list such as "101+205+", sorted by number.
std::vector<int> PortraitsOf(std::string_view iconlist, bool male);

// The portraits that the role has collected. The top bar previews the one that is picked.
class IconList : public Component {
public:
    void Start() override;
    void Shown() override;
    void Hidden() override;

private:
    void SetIcon();
    void Pick(std::optional<int> portrait);
    void Confirm();

    std::vector<int> list;
    int pageindex = 0;
    bool sex = false; // whose portraits are listed; true for men
    std::optional<int> picked;
};
