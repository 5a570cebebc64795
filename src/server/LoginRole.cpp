#include "server/LoginRole.h"

std::string LoginRole::GetTimer() const {
    return nowtime.Format("yyyy/M/d");
}

std::string LoginRole::GetNowTimeFormat(DateTime reading) {
    return reading.Format("yyyy/MM/dd/HH:mm:ss");
}

std::string LoginRole::GetNowTimeFormatShort() const {
    return nowtime.Format("yyyy/MM/dd");
}

std::string LoginRole::GetFormatNOWTime() const {
    return nowtime.Format("yyyy-M-d-H-m-s");
}

DateTime LoginRole::NewMethod2(std::string_view sharedForm) {
    return DateTime::Parse(sharedForm).value_or(DateTime());
}

void LoginRole::ParseTime(int time) {
    nowtime = DateTime::InChina(time);
}
