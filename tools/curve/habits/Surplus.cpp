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
#include "model/LoadConfig.h"
#include "progression/Essences.h"
#include "progression/MeridianSteps.h"
#include "progression/NobleRanks.h"
#include <algorithm>

namespace {

constexpr auto LastBall = dragon::Balls.back();

constexpr double ShareForMerit = 0.5; // of his food

struct Rations {
    std::vector<std::string> foods;
    double energy = 0;
};

// The sweep eats the chosen stacks whole up to its least energy. Below that he chooses stacks, the plainest first.
Rations SpareRations(const Player& role) {
    auto energyOf = [&](const auto& stack) { return stack->Count() * RationEnergy(stack->nickName, role); };
    auto stacks = xiangyang::Foods(role);
    double spare = 0;
    for (const auto& stack : stacks)
        spare += ShareForMerit * energyOf(stack);
    Rations rations;
    for (const auto& stack : stacks)
        if (spare >= xiangyang::LeastEnergy || rations.energy + energyOf(stack) <= spare) {
            rations.foods.push_back(stack->nickName);
            rations.energy = std::min({rations.energy + energyOf(stack), spare, xiangyang::MostEnergy});
        }
    return rations;
}

// A mortal needs his food for levels: he gives it only where one sweep pays for the ware. An immortal saves up.
void FightForMerit(Life& life, const xiangyang::Ware& ware) {
    Player& role = life.role;
    auto field = xiangyang::SweepTarget(role);
    Rations rations = SpareRations(role);
    double merit = rations.energy / xiangyang::EnergyAKill(role) * xiangyang::MeritAKill;
    bool worthIt = chores::IsImmortal(role) ? rations.energy >= xiangyang::LeastEnergy
                                            : Balance(role, Purse::Merit) + merit > ware.price;
    if (!field || !worthIt)
        return;
    xiangyang::Sweep(role, *field, rations.foods, std::max(rations.energy, xiangyang::LeastEnergy));
    life.diary.Opens("襄阳");
    life.diary.Count();
}

bool LacksHerb(const Player& role, const std::string& name) {
    return name == meridians::HerbOf(role) && Held(name) < meridians::GetNum(role.Progress()).need &&
           LoadConfig::instance->FindItem(name)->getInShop < 0;
}

// The ball that the door lacks; else the cheapest of the essences that he may still eat and the herb of his meridians,
// unless ingots buy that.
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
        return !LacksHerb(role, ware.name);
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
    if (life.role.level < gates::Dragon || !MayEnterCity(life.role))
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
    if (life.role.level < gates::Xiangyang)
        return;
    if (MayEnterCity(life.role) && life.Spare(LastBall) >= 0 && !ConvertFood().empty())
        life.diary.Opens("食物换石");
    else if (auto ware = WantedWare(life); ware && !xiangyang::CanAfford(life.role, *ware))
        FightForMerit(life, *ware);
    SpendMerit(life);
}

void chores::SellSurplus(Life& life) {
    if (life.Spare(Fragment) < 0 && MayEnterCity(life.role) && CornucopiaOpen() && BuyFragments(OfferFragments()))
        life.diary.Opens("聚宝盆");
}

void chores::BuyRanks(Life& life) {
    if (life.role.level < gates::Nobility || !MayEnterCity(life.role))
        return;
    Invest(life, nobility::Track::MagicCoins);
    if (HasFullHearts(life.role))
        Invest(life, nobility::Track::Gold);
}
