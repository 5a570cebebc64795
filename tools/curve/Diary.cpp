/*
 * Keeps the diary of a played role: balances, openings, levels and a page for each day. During a
 * day, notes and bookings gather in `today`; `TurnPage` books what is left, fills in the role's
 * state, files the page and starts the next one with the same balances. It then looks for numbers
 * that have reached their limits.
 */
#include "Diary.h"
#include "battle/RealmFight.h"
#include "challenges/DreamRealms.h"
#include "equipment/Price.h"
#include "model/Player.h"
#include "progression/Hearts.h"
#include <algorithm>
#include <limits>
#include <utility>

namespace {

// The share of the role's attack that comes from the partner's own attack and the tiers of its job.
double PartnerShare(Player& role) {
    double whole = role.attack2;
    // Takes the partner's part away and computes the role anew. An attack of 1000 that falls to
    // 800 gives a share of 0.2.
    float partner = std::exchange(role.pc.attack, 0);
    auto tiers = std::exchange(role.pc.jobQuality, 0);
    role.CalculateBaseAttribute();
    double alone = role.attack2;
    role.pc.attack = partner;
    role.pc.jobQuality = tiers;
    // Computed once more after both values are put back, otherwise the role would play on with the
    // weaker attributes.
    role.CalculateBaseAttribute();
    return 1 - alone / whole;
}

// The share of stages won, with levels, bosses and the floors of each line counted alike.
double ImmortalShare(const Player& role) {
    std::size_t won = role.mo->normalLV.size() + role.mo->boss.size();
    if (won == 0)
        return 0;
    std::size_t all = RealmLevels().size() + RealmBosses().size();
    for (int line = 1; line <= RealmLines; line++) {
        won += ((*role.mo).*LineOf(line).won).size();
        all += RealmFloors(line).size();
    }
    return static_cast<double>(won) / static_cast<double>(all);
}

}

std::string NameOf(Purse purse) {
    // Indexed by the enum's value, so the order must follow `Purse`.
    constexpr const char* names[] = {"金币", "元宝", StarStone, IceStone, "K币", "帮贡", "魔币", "灵石", "战功"};
    return names[static_cast<int>(purse)];
}

double Balance(const Player& role, Purse purse) {
    switch (purse) {
    case Purse::Gold:
        return role.Gold();
    case Purse::Ingots:
        // Ingots still lying in the bag count as well.
        return role.yB() + role.bag.GetAllYB();
    case Purse::PartnerCoins:
        return role.pc.lingshi;
    case Purse::Contribution:
        return Balance(role, Currency::Contribution);
    case Purse::MagicCoins:
        return Balance(role, Currency::MagicCoins);
    case Purse::SpiritStones:
        return Balance(role, Currency::SpiritStones);
    case Purse::Merit:
        return Balance(role, Currency::WarMerit);
    default:
        // What has no case of its own is an item in the bag, found by the very name that `NameOf`
        // returns.
        return role.bag.Count(NameOf(purse));
    }
}

Strength Strength::Of(const Player& role) {
    // The values are matched by position, so their order must follow the fields of `Strength`.
    return {role.attack2, role.defence2, role.maxHp2,         role.hitRate,
            role.dodge,   role.crit,     role.critRisistance, role.heart8.CurrentLevel()};
}

// Keeps the first time only; a name noted before is ignored, even with another kind.
void Diary::NoteOpening(const std::string& name, Opening::Kind kind) {
    if (std::ranges::find(openings, name, &Opening::name) == openings.end())
        openings.push_back({kind, name, now});
}

void Diary::NoteSavingGoal(Purse purse, double price) {
    // The dearest goal of the day stays.
    today.Of(purse).aim = std::max(today.Of(purse).aim, price);
}

void Diary::NoteWantedPrice(Purse purse, double price) {
    NoteSavingGoal(purse, price);
    // Once set, this holds for the rest of the day, even if the player can pay later.
    today.Of(purse).lacked |= Balance(role, purse) < price;
}

// Books the change since the last call as earned or spent. From 100 to 250 is 150 earned. Only the
// net change is seen: a gain of 300 and a payment of 200 between two calls count as 100 earned, so
// they are told apart only if a call comes between them.
void Diary::BookPurses() {
    for (Purse purse : Purses) {
        Account& account = today.Of(purse);
        double held = Balance(role, purse);
        (held > account.held ? account.earned : account.spent) += std::abs(held - account.held);
        account.held = held;
    }
}

void Diary::NoteLevel() {
    // `try_emplace` keeps the first arrival at a level and the strength the role had then.
    levels.try_emplace(static_cast<int>(role.level), now, Strength::Of(role));
}

void Diary::TurnPage() {
    // Has to come before the page is filed, or the day's last changes would be booked on the next
    // one.
    BookPurses();
    today.level = role.level;
    today.power = role.ce;
    today.hearts = hearts::TotalLevel(role);
    today.bosses = role.Killbosscount();
    today.towerFloor = static_cast<double>(role.Sky3());
    today.dreamFloor = dreams::BestFloor(role, dreams::Realms.front());
    today.immortalStages = ImmortalShare(role);
    today.partnerLevel = role.pc.level;
    today.partnerShare = PartnerShare(role);
    days.push_back(std::exchange(today, {}));
    // Without these balances the first booking of the new day would count all that the player owns
    // as earned.
    for (Purse purse : Purses)
        today.Of(purse).held = days.back().Of(purse).held;
    CheckNumbers();
}

// Looks at finished days only, not at `today`.
bool Diary::EverEarned(Purse purse) const {
    return std::ranges::any_of(days, [=](const Page& day) { return day.Of(purse).earned > 0; });
}

// Notes the numbers that have left their range. A number stops at its type's largest value, and a stack at its limit;
// whatever the player gets beyond that is lost.
void Diary::CheckNumbers() {
    constexpr double mostInt = std::numeric_limits<int>::max(), mostFloat = std::numeric_limits<float>::max();
    auto check = [&](const std::string& name, double value, double limit) {
        // Written as a negation so that NaN, which fails both comparisons, is noted too. A value
        // that equals its limit counts as spoilt.
        if (!(value >= 0 && value < limit))
            spoilt.try_emplace(name, static_cast<int>(days.size()));
    };
    for (auto [name, value] : {std::pair<const char*, double>{"战力", role.ce},
                               {"攻击", role.attack2 * role.finalHit * role.critTime},
                               {"防御", role.defence2},
                               {"生命", role.maxHp2},
                               {"命中", role.hitRate},
                               {"闪避", role.dodge},
                               {"暴击", role.crit},
                               {"经验", role.Exp()},
                               {"精力", role.Energy()},
                               {"魂魄", role.Killcount()},
                               {"魔核", role.Killbosscount()},
                               {"VIP积分", role.Vipscore2()}})
        check(name, value, mostFloat);
    for (auto [name, value] : {std::pair<const char*, double>{"灵石", role.LingShi()},
                               {"经验上限", role.MAXEXP},
                               {"金币爵位", role.xo->AllGold},
                               {"神器强化", role.sY}})
        check(name, value, mostInt);
    for (Purse purse : Purses)
        check(NameOf(purse), Balance(role, purse), mostFloat);
    for (const auto& stack : role.bag.itemList)
        check(stack->nickName, stack->Count(), Knapsack::LargestStack);
}
