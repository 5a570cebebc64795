#pragma once
#include <string>

// A number for a label: four digits at most, no zeros at the end, and a unit as soon as it is reached.
// 9999, 1万, 1.235万, 863.2万.
std::string BriefText(double number);

// A count where room is short: all its digits below a million, and shortened with a unit from there on.
std::string QuantityText(double count);

// An attribute of a piece, a gem or a role: all its digits up to 2147483647, and shortened with a unit from there on.
std::string StatText(double value);
