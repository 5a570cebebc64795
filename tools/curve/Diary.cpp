#include "Diary.h"
#include "equipment/Price.h"
#include "model/Player.h"
#include "progression/Hearts.h"
#include <algorithm>
#include <utility>

namespace {

double PartnerShare(Player& role) {
    double whole = role.attack2;
    float partner = std::exchange(role.pc.attack, 0);
    role.CalculateBaseAttribute();
    double alone = role.attack2;
    role.pc.attack = partner;
    role.CalculateBaseAttribute();
    return 1 - alone / whole;
}

}

std::string NameOf(Purse purse) {
    constexpr const char* names[] = {"金币", "元宝", StarStone, IceStone, "K币", "帮贡"};
    return names[static_cast<int>(purse)];
}

double Balance(const Player& role, Purse purse) {
    switch (purse) {
    case Purse::Gold:
        return role.Gold();
    case Purse::Ingots:
        return role.yB() + role.bag.GetAllYB();
    case Purse::PartnerCoins:
        return role.pc.lingshi;
    case Purse::Contribution:
        return Balance(role, Currency::Contribution);
    default:
        return role.bag.Count(NameOf(purse));
    }
}

Strength Strength::Of(const Player& role) {
    return {role.attack2, role.defence2, role.maxHp2,         role.hitRate,
            role.dodge,   role.crit,     role.critRisistance, role.heart8.CurrentLevel()};
}

void Diary::Opens(const std::string& name, Opening::Kind kind) {
    if (std::ranges::find(openings, name, &Opening::name) == openings.end())
        openings.push_back({kind, name, now});
}

void Diary::SavesFor(Purse purse, double price) {
    today.Of(purse).aim = std::max(today.Of(purse).aim, price);
}

void Diary::Lacks(Purse purse, double price) {
    SavesFor(purse, price);
    today.Of(purse).lacked |= Balance(role, purse) < price;
}

void Diary::Count() {
    for (Purse purse : Purses) {
        Account& account = today.Of(purse);
        double held = Balance(role, purse);
        (held > account.held ? account.earned : account.spent) += std::abs(held - account.held);
        account.held = held;
    }
}

void Diary::NoteLevel() {
    levels.try_emplace(static_cast<int>(role.level), now, Strength::Of(role));
}

void Diary::TurnPage() {
    Count();
    today.level = role.level;
    today.power = role.ce;
    today.hearts = hearts::TotalLevel(role);
    today.bosses = role.Killbosscount();
    today.magicCoins = Balance(role, Currency::MagicCoins);
    today.spiritStones = Balance(role, Currency::SpiritStones);
    today.merit = Balance(role, Currency::WarMerit);
    today.partnerLevel = role.pc.level;
    today.partnerShare = PartnerShare(role);
    days.push_back(std::exchange(today, {}));
    for (Purse purse : Purses)
        today.Of(purse).held = days.back().Of(purse).held;
}
