#pragma once
#include "engine/Component.h"
#include <string>
#include <string_view>
#include <vector>

struct Famous {
    std::string title, praise, name;
};

// Reads records separated by '+', whose fields are separated by '-'. Records without a name are left out.
std::vector<Famous> ReadHallOfFame(std::string_view hof);
// Worships somebody, which pays pearls once a day. Returns false when it wasn't done; a bag without room doesn't use up
// the day's worship.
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
