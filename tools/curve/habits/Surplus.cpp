#include "equipment/Surplus.h"
#include "Chores.h"
#include "battle/CardSweeps.h"
#include "challenges/Wishes.h"
#include "challenges/Xiangyang.h"
#include "equipment/Artifacts.h"
#include "equipment/Cornucopia.h"
#include "equipment/FoodConversion.h"
#include "model/Food.h"
#include "model/Gates.h"
#include <algorithm>

namespace {

constexpr auto LastBall = dragon::Balls.back();

void FightForBalls(Life& life) {
    Player& role = life.role;
    std::vector<std::string> foods;
    double energy = 0;
    for (const auto& stack : xiangyang::Foods(role)) {
        foods.push_back(stack->nickName);
        energy += stack->Count() * RationEnergy(stack->nickName, role);
    }
    if (auto field = xiangyang::SweepTarget(role); field && energy >= xiangyang::LeastEnergy)
        xiangyang::Sweep(role, *field, foods, std::min(energy, xiangyang::MostEnergy));
    auto wares = xiangyang::Wares(role);
    const xiangyang::Ware& ball = *std::ranges::find(wares, LastBall, &xiangyang::Ware::name);
    while (life.Spare(LastBall) < 0 && xiangyang::NewMethod(role, ball))
        life.diary.Opens("襄阳");
}

}

void chores::SweepCards(Life& life) {
    if (!IsImmortal(life.role))
        return;
    life.UseAll("神壕礼包");
    // The copies come last: the others bring the ingots for them.
    for (auto sweep : {CardSweeps::VSpe, CardSweeps::VBos, CardSweeps::Vcopy})
        sweep();
}

void chores::Wish(Life& life) {
    if (life.role.level < gates::Dragon)
        return;
    while (life.Spare("龙珠盲盒") >= 1 && life.Use("龙珠盲盒"))
        ;
    auto spare = [&](const char* ball) { return life.Spare(ball) >= 1; };
    const dragon::Wish& wish = *std::ranges::find(dragon::Wishes, dragon::Wish::Gold, &dragon::Wish::kind);
    while (std::ranges::all_of(dragon::Balls, spare) && dragon::NewMethod2(life.role, wish))
        life.diary.Opens("神龙");
}

void chores::TradeFood(Life& life) {
    if (!IsImmortal(life.role))
        return;
    if (life.Spare(LastBall) < 0)
        FightForBalls(life);
    else if (life.role.level >= static_cast<float>(life.role.LevelCap()) && !ConvertFood().empty())
        life.diary.Opens("食物换石");
}

void chores::SellSurplus(Life& life) {
    if (life.Spare(Fragment) < 0 && CornucopiaOpen() && BuyFragments(OfferFragments()))
        life.diary.Opens("聚宝盆");
}
