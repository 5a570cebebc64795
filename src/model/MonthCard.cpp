/*
 * Renews month cards and counts their remaining sign-ins from two date texts.
 */
#include "model/MonthCard.h"
#include <algorithm>

void RenewMonthCard(std::string& paid, std::string& end, DateTime today) {
    constexpr int daysOfACard = 31; // 30 when another card still pays
    // Must come before `paid` and `end` are overwritten. With 10 sign-ins left, 9 + 31 gives an
    // end 40 days from today.
    std::int64_t unpaid = std::max<std::int64_t>(0, UnpaidSignIns(paid, end) - 1);
    paid = today.Format("yyyy-MM-dd");
    end = (today + (unpaid + daysOfACard) * DateTime::Day).Format("yyyy-MM-dd");
}

std::int64_t UnpaidSignIns(const std::string& paid, const std::string& end) {
    auto from = DateTime::Parse(paid), to = DateTime::Parse(end);
    return from && to ? std::max<std::int64_t>(0, (*to - *from) / DateTime::Day) : 0;
}
