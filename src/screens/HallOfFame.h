#pragma once
#include "engine/Component.h"
#include <string>
#include <string_view>
#include <vector>

struct Famous {
    std::string title, praise, name;
};

// Records between '+', their fields between '-'. One without a name is left out.
std::vector<Famous> ReadHallOfFame(std::string_view hof);
// Once a day, for pearls. False when it wasn't done, and then it isn't used up either.
bool Worship(const Famous& famous);

// The outer city's list of the area's famous names.
class HallOfFame : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    Object& Row(std::size_t index);

    std::vector<Famous> hall;
};
