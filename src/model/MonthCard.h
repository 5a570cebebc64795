#pragma once
#include "engine/DateTime.h"
#include <string>

// Adds a month to a month card. The card pays one sign-in for each day after `paid` up to `end`; both are "yyyy-MM-dd",
// and empty before the first card.
void RenewMonthCard(std::string& paid, std::string& end, DateTime today);
// The number of sign-ins that a month card still pays. A day without a sign-in uses up none.
std::int64_t UnpaidSignIns(const std::string& paid, const std::string& end);
