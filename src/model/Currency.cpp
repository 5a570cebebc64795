/*
 * Gives all currencies one interface, so that a caller can read or change a balance without
 * knowing where the role keeps it. Each row of the table ties a currency to its name and to two
 * functions, and RowOf finds the row for the three public functions. The rules on bonuses,
 * ceilings and fractions lie in the functions of the row or in the role's own methods that these
 * call.
 */
#include "model/Currency.h"
#include "engine/Numbers.h"
#include "model/Player.h"
#include "model/SharedLimits.h"
#include <algorithm>
#include <cmath>

namespace {

// The functions are plain pointers, so the lambdas in the table can't capture anything.
struct Row {
    Currency currency;
    std::string_view name;
    double (*read)(const Player&);
    // Only ingots, gold, experience and energy pass the source on; the other rows ignore it.
    void (*add)(Player&, double amount, int source);
};

// A value that doesn't fit a float would spoil a balance for good.
double CappedSum(double balance, double amount) {
    // Only the upper end is limited. The sum is formed in double, where two floats can't overflow,
    // and is cut before it is stored.
    return std::min<double>(balance + amount, std::numeric_limits<float>::max());
}

// The order of the rows doesn't matter, as RowOf searches by currency.
constexpr Row Rows[] = {
    {Currency::Ingots, "元宝", [](const Player& role) -> double { return role.yB(); },
     [](Player& role, double amount, int source) { role.AddYB(amount, source); }},
    {Currency::Gold, "金币", [](const Player& role) -> double { return role.Gold(); },
     [](Player& role, double amount, int source) { role.AddGold(amount, source); }},
    {Currency::MagicCoins, "魔币", [](const Player& role) -> double { return role.kkb(); },
     [](Player& role, double amount, int) { role.AddMB(amount); }},
    {Currency::SpiritStones, "灵石", [](const Player& role) -> double { return role.LingShi(); },
     [](Player& role, double amount, int) { role.AddLingShi(numbers::ToInt(amount)); }},
    {Currency::GemPoints, "宝石积分", [](const Player& role) -> double { return role.log->GemstoneScore(); },
     [](Player& role, double amount, int) {
         // The setter replaces the whole balance, so the sum is made here, as for souls and demon
         // cores.
         role.log->SetGemstoneScore(CappedSum(role.log->GemstoneScore(), amount));
     }},
    {Currency::WarMerit, "战功", [](const Player& role) -> double { return role.activity.FFF(); },
     [](Player& role, double amount, int) { role.activity.SetFFF(numbers::ToFloat(role.activity.FFF() + amount)); }},
    {Currency::Contribution, "贡献", [](const Player& role) -> double { return role.log->gx; },
     [](Player& role, double amount, int) {
         // The fraction of the amount is dropped before adding, so 2.9 adds 2 and -2.9 takes 2.
         // The limit applies while the sum is still a double, before it becomes an int.
         role.log->gx =
             numbers::ToInt(std::min(role.log->gx + std::trunc(amount), double{shared_limits::MostContribution}));
     }},
    {Currency::Honour, "荣誉值", [](const Player& role) -> double { return role.rongyu; },
     [](Player& role, double amount, int) { numbers::AddSaturating(role.rongyu, std::trunc(amount)); }},
    {Currency::Souls, "魂魄", [](const Player& role) -> double { return role.Killcount(); },
     [](Player& role, double amount, int) { role.SetKillcount(CappedSum(role.Killcount(), amount)); }},
    {Currency::DemonCores, "魔核", [](const Player& role) -> double { return role.Killbosscount(); },
     [](Player& role, double amount, int) { role.SetKillbosscount(CappedSum(role.Killbosscount(), amount)); }},
    {Currency::Experience, "经验", [](const Player& role) -> double { return role.Exp(); },
     [](Player& role, double amount, int source) { role.AddExp2(amount, source); }},
    {Currency::Energy, "精力", [](const Player& role) -> double { return role.Energy(); },
     [](Player& role, double amount, int source) { role.AddEnergy(amount, source); }},
};

const Row& RowOf(Currency currency) {
    // The result is used without a check for the end, so every value of Currency needs a row. A
    // new currency must be added to the table together with the enum.
    return *std::find_if(std::begin(Rows), std::end(Rows), [=](const Row& row) { return row.currency == currency; });
}

}

std::string_view NameOf(Currency currency) {
    return RowOf(currency).name;
}

double Balance(const Player& role, Currency currency) {
    return RowOf(currency).read(role);
}

void AddToBalance(Player& role, Currency currency, double amount, int source) {
    // A payment is a negative amount. Whoever pays should compare with Balance first.
    RowOf(currency).add(role, amount, source);
}
