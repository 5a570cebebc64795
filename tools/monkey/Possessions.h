#pragma once
#include <map>
#include <string>

// How much the current role has of each thing: levels, currencies, items and pieces, also of its partner.
using Possessions = std::map<std::string, double>;

Possessions CountPossessions();
std::string ToText(const Possessions& possessions);
Possessions FromText(const std::string& text);
