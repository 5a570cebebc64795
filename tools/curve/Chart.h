#pragma once
#include "tools/curve/Diary.h"

// The diary as an SVG picture: level, power and purses day by day, and what opened when.
std::string Chart(const Diary& diary);
