/*
 * Works out the sign-ins and the days of account age that a role still lacks.
 */
#include "server/DayGate.h"
#include "model/Player.h"
#include <algorithm>

DaysLacking GetDay(const Player& role, int accountAge) {
    constexpr int Days = 14, PatronDays = 9, Patron = 8;
    int days = role.Vip() >= Patron ? PatronDays : Days;
    // Neither falls below 0: with 14 days needed, 10 sign-ins lack 4 and 20 lack none.
    return {std::max(days - role.GetSignt(), 0), std::max(days - accountAge, 0)};
}
