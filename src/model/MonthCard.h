#pragma once
#include "engine/DateTime.h"
#include <string>

// Adds a month to a month card. It pays once a day, from the day after `paid` to `end`; both are "yyyy-MM-dd", and
// empty before the first card.
void RenewMonthCard(std::string& paid, std::string& end, DateTime today);
// The sign-ins that it still pays. A day without one takes nothing from it.
std::int64_t UnpaidSignIns(const std::string& paid, const std::string& end);
