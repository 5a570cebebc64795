#include "server/DayGate.h"
#include "model/Player.h"
#include "server/LoginRole.h"

bool GetDay(const Player& role) {
    constexpr int Days = 14, PatronDays = 9, Patron = 8;
    int days = role.Vip() >= Patron ? PatronDays : Days;
    return role.GetSignt() >= days && LoginRole::instance->Getol() >= days;
}
