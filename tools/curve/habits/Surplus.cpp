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
#include "progression/Essences.h"
#include "progression/MeridianSteps.h"
#include "progression/NobleRanks.h"
#include <algorithm>

namespace {

constexpr auto LastBall = dragon::Balls.back();

constexpr double ShareForMerit = 0.5; // of his food

void FightForMerit(Life& life) {
    Player& role = life.role;
    std::vector<std::string> foods;
    double energy = 0;
    for (const auto& stack : xiangyang::Foods(role)) {
        foods.push_back(stack->nickName);
        energy += ShareForMerit * stack->Count() * RationEnergy(stack->nickName, role);
    }
    if (auto field = xiangyang::SweepTarget(role); field && energy >= xiangyang::LeastEnergy) {
        xiangyang::Sweep(role, *field, foods, std::min(energy, xiangyang::MostEnergy));
        life.diary.Opens("襄阳");
    }
    life.diary.Count();
}

// The ball that the door lacks; else the cheapest of the essences that he may still eat and the herb of his meridians.
std::optional<xiangyang::Ware> WantedWare(Life& life) {
    const Player& role = life.role;
    auto wares = xiangyang::Wares(role);
    std::erase_if(wares, [&](const xiangyang::Ware& ware) {
        if (life.Spare(LastBall) < 0)
            return ware.name != LastBall;
        auto essence =
            std::ranges::find_if(Essences, [&](const Essence& one) { return ware.name.starts_with(one.name); });
        if (essence != Essences.end())
            return !CheckMaxOri(role, *essence);
        return ware.name != meridians::HerbOf(role) || Held(ware.name) >= meridians::GetNum(role.Progress()).need;
    });
    return wares.empty() ? std::nullopt : std::optional(std::ranges::min(wares, {}, &xiangyang::Ware::price));
}

void SpendMerit(Life& life) {
    while (auto ware = WantedWare(life)) {
        life.diary.SavesFor(Purse::Merit, ware->price);
        if (!xiangyang::NewMethod(life.role, *ware))
            return;
        if (ware->name.ends_with("本质") && life.Use(ware->name))
            life.diary.Opens("本质");
    }
}

void Invest(Life& life, nobility::Track track) {
    nobility::Invest(life.role, track);
    if (int rank = nobility::RankOf(life.role, track); rank > 0)
        life.diary.Opens(std::string(NameOf(track)) + std::string(nobility::GetNobilityNick(rank)));
}

}

void chores::SweepCards(Life& life) {
    if (life.role.level < gates::ImmortalRealm)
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
    const dragon::Wish& wish = *std::ranges::find_if(
        dragon::Wishes, [](const dragon::Wish& one) { return one.item && one.item == std::string_view("神壕礼包"); });
    while (std::ranges::all_of(dragon::Balls, spare) && dragon::NewMethod2(life.role, wish))
        life.diary.Opens("神龙");
}

void chores::TradeFood(Life& life) {
    if (!IsImmortal(life.role))
        return;
    if (life.Spare(LastBall) >= 0 && !ConvertFood().empty())
        return life.diary.Opens("食物换石");
    if (auto ware = WantedWare(life); ware && !xiangyang::CanAfford(life.role, *ware))
        FightForMerit(life);
    SpendMerit(life);
}

void chores::SellSurplus(Life& life) {
    if (life.Spare(Fragment) < 0 && CornucopiaOpen() && BuyFragments(OfferFragments()))
        life.diary.Opens("聚宝盆");
}

void chores::BuyRanks(Life& life) {
    if (life.role.level < gates::Nobility)
        return;
    Invest(life, nobility::Track::MagicCoins);
    if (HasFullHearts(life.role))
        Invest(life, nobility::Track::Gold);
}
