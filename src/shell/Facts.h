#pragma once
#include "engine/Object.h"
#include <string>
#include <vector>

struct Fact {
    std::string name, value;
    bool operator==(const Fact&) const = default;
};
using Facts = std::vector<Fact>;

// Fills a column with a row for each fact: the name at the left, the value at the right. Rows that the scene has put
// there are used first; each has the texts "Name" and "Value".
void ShowFacts(Object& list, const Facts& facts);
