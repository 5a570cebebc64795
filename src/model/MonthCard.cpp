#include "model/MonthCard.h"
#include <algorithm>

void RenewMonthCard(std::string& paid, std::string& end, DateTime today) {
    constexpr int daysOfACard = 31;
    std::int64_t unpaid = 0;
    auto oldPaid = DateTime::Parse(paid), oldEnd = DateTime::Parse(end);
    if (oldPaid && oldEnd) // a card that ran out long ago takes nothing from the new one
        unpaid = std::max<std::int64_t>(0, (*oldEnd - *oldPaid) / DateTime::Day - 1);
    paid = today.Format("yyyy-MM-dd");
    end = (today + (unpaid + daysOfACard) * DateTime::Day).Format("yyyy-MM-dd");
}
