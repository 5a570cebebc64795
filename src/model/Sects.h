#pragma once
#include "model/Enums.h"
#include <string>

// "少林"; "无门派" for what is no sect.
std::string SectName(Art sect);
