#include "equipment/Surplus.h"
#include "Chores.h"
#include "battle/CardSweeps.h"
#include "challenges/Wishes.h"
#include "challenges/Xiangyang.h"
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

// The food that he can spare for a sweep of a battlefield. A sweep takes at least `LeastEnergy` from the chosen stacks,
// or else all they have. So when he can't spare that much, he chooses only stacks that he can spare whole, the plainest
// first.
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

// Sweeps a battlefield for the merit that the ware costs. A mortal needs his food for levels, so he does it only when
// one sweep earns enough. An immortal saves up.
void FightForMerit(Simulation& simulation, const xiangyang::Ware& ware) {
    Player& role = simulation.role;
    auto field = xiangyang::SweepTarget(role);
    Rations rations = SpareRations(role);
    double merit = rations.energy / xiangyang::EnergyPerKill(role) * xiangyang::MeritPerKill;
    bool worthIt = chores::IsImmortal(role) ? rations.energy >= xiangyang::LeastEnergy
                                            : Balance(role, Purse::Merit) + merit > ware.price;
    if (!field || !worthIt)
        return;
    xiangyang::Sweep(role, *field, rations.foods, std::max(rations.energy, xiangyang::LeastEnergy));
    simulation.diary.NoteOpening("襄阳");
    simulation.diary.BookPurses();
}

bool LacksHerb(const Player& role, const std::string& name) {
    return name == meridians::HerbOf(role) && Held(name) < meridians::GetNum(role.Progress()).need &&
           LoadConfig::instance->FindItem(name)->getInShop < 0;
}

// The ware that he wants most: the ball that the door lacks; else the cheapest of the essences that he may still eat
// and the herb of his meridians, unless ingots buy that.
std::optional<xiangyang::Ware> WantedWare(Simulation& simulation) {
    const Player& role = simulation.role;
    auto wares = xiangyang::Wares(role);
    std::erase_if(wares, [&](const xiangyang::Ware& ware) {
        if (simulation.Spare(LastBall) < 0)
            return ware.name != LastBall;
        auto essence =
            std::ranges::find_if(Essences, [&](const Essence& one) { return ware.name.starts_with(one.name); });
        if (essence != Essences.end())
            return !CheckMaxOri(role, *essence);
        return !LacksHerb(role, ware.name);
    });
    return wares.empty() ? std::nullopt : std::optional(std::ranges::min(wares, {}, &xiangyang::Ware::price));
}

void SpendMerit(Simulation& simulation) {
    while (auto ware = WantedWare(simulation)) {
        simulation.diary.NoteSavingGoal(Purse::Merit, ware->price);
        if (!xiangyang::NewMethod(simulation.role, *ware))
            return;
        if (ware->name.ends_with("本质") && simulation.Use(ware->name))
            simulation.diary.NoteOpening("本质");
    }
}

void Invest(Simulation& simulation, nobility::Track track) {
    nobility::Invest(simulation.role, track);
    if (int rank = nobility::RankOf(simulation.role, track); rank > 0)
        simulation.diary.NoteOpening(std::string(NameOf(track)) + std::string(nobility::GetNobilityNick(rank)));
}

}

void chores::SweepCards(Simulation& simulation) {
    if (simulation.role.level < gates::ImmortalRealm)
        return;
    simulation.UseAll("神壕礼包");
    // The copies come last: the others bring the ingots for them.
    for (auto sweep : {CardSweeps::VSpe, CardSweeps::VBos, CardSweeps::Vcopy})
        sweep();
}

void chores::Wish(Simulation& simulation) {
    if (simulation.role.level < gates::Dragon || !MayEnterCity(simulation.role))
        return;
    while (simulation.Spare("龙珠盲盒") >= 1 && simulation.Use("龙珠盲盒"))
        ;
    auto spare = [&](const char* ball) { return simulation.Spare(ball) >= 1; };
    const dragon::Wish& wish = *std::ranges::find_if(
        dragon::Wishes, [](const dragon::Wish& one) { return one.item && one.item == std::string_view("神壕礼包"); });
    while (std::ranges::all_of(dragon::Balls, spare) && dragon::NewMethod2(simulation.role, wish))
        simulation.diary.NoteOpening("神龙");
}

void chores::TradeFood(Simulation& simulation) {
    if (simulation.role.level < gates::Xiangyang)
        return;
    if (MayEnterCity(simulation.role) && simulation.Spare(LastBall) >= 0 && !ConvertFood().empty())
        simulation.diary.NoteOpening("食物换石");
    else if (auto ware = WantedWare(simulation); ware && !xiangyang::CanAfford(simulation.role, *ware))
        FightForMerit(simulation, *ware);
    SpendMerit(simulation);
}

void chores::SellSurplus(Simulation& simulation) {
    if (simulation.Spare(ArtifactFragment) < 0 && MayEnterCity(simulation.role) && IsCornucopiaOpen() &&
        BuyFragments(OfferFragments()))
        simulation.diary.NoteOpening("聚宝盆");
}

void chores::BuyRanks(Simulation& simulation) {
    if (simulation.role.level < gates::Nobility || !MayEnterCity(simulation.role))
        return;
    Invest(simulation, nobility::Track::MagicCoins);
    if (HasFullHearts(simulation.role))
        Invest(simulation, nobility::Track::Gold);
}
