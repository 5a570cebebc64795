#include "guild/ZhaTianBang.h"
#include "engine/RecordCode.h"
#include "guild/Gang.h"

RECORD_CODE(SanGuoPerson)
RECORD_CODE(SanGuo)
RECORD_CODE(ZhaTianBang)

double SanGuo::Power() const {
    double power = 0;
    for (const SanGuoPerson& entrant : numberlist)
        power += entrant.ce;
    return power;
}

std::size_t ZhaTianBang::CountEntrants() const {
    return zha.numberlist.size() + yun.numberlist.size() + tang.numberlist.size();
}

std::array<std::string, 3> ZhaTianBang::Places() const {
    if (!WasHeld())
        return {Factions[0].name, Factions[1].name, Factions[2].name};
    return {PlainName(FirstStr.back()), PlainName(SecondStr.back()), PlainName(ThirdStr.back())};
}
