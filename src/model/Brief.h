#pragma once
#include <string>

// A number for a label: four digits at most, no zeros at the end, and a unit as soon as it is reached.
// 9999, 1万, 1.235万, 863.2万.
std::string Brief(double number);

// How many of a thing, where room is short: all its digits below a million, and brief from there on.
std::string Quantity(double count);

// A value of a piece, a gem or a role: all its digits up to 2147483647, and brief from there on.
std::string Stat(double value);
