#pragma once
#include "engine/Object.h"
#include <string_view>

// Marks one button of a row of tabs as the chosen one, by its name.
void ChooseTab(Object& bar, std::string_view name);
