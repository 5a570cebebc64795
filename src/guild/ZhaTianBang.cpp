/*
 * Sums up the weekly melee's entrants and tells the order in which the factions placed last time.
 */
#include "guild/ZhaTianBang.h"
#include "engine/RecordCode.h"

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
    // Bets and claims keep these names in the role.
    const std::array<std::string, 3> own{Factions[0].name, Factions[1].name, Factions[2].name};
    if (!WasHeld())
        return own;
    std::array placed{FirstStr.back(), SecondStr.back(), ThirdStr.back()};
    // A last result counts only if it holds the three present names, each once; otherwise the
    // usual order is given.
    return std::ranges::is_permutation(placed, own) ? placed : own;
}
