#include "Meals.h"
#include "battle/Stages.h"
#include "model/Food.h"
#include <span>

namespace {

constexpr std::string_view Foods[] = {"面包",   "汉堡",   "炒面",     "煎饼",     "烧鸡", "牛排",
                                      "蛋炒饭", "咖喱饭", "青椒肉丝", "鱼香肉丝", "粽子", "饺子"};
constexpr double ShareOfASitting = 0.3; // of all the food that he has and finds in it

// One more meal is bought while its price is below this share of his ingots.
constexpr double MealShareOfIngots = 0.01;
constexpr float MostBought = 6;
constexpr int Paid = 104, Bought = 6; // sources

// The foods that he eats at his level: up to 烧鸡 below 50, and 牛排 from then on. The four dishes that give more energy
// with higher hearts wait until 60, and so does festival food.
std::span<const std::string_view> FoodsOf(const Player& role) {
    return std::span(Foods).first(role.level < 50 ? 5 : role.level < 60 ? 6 : std::size(Foods));
}

}

void Meals::SitDown() {
    LogSetting& log = *role.log;
    while (log.Maxbuyfood() < MostBought && FoodPrice(role) < MealShareOfIngots * role.yB()) {
        role.AddYB(-FoodPrice(role), Paid);
        log.SetMaxbuyfood(log.Maxbuyfood() + 1);
        simulation.bag.AddItem(GetItem("咖喱饭", ByName).get(), true, 1, Bought);
    }
    eaten = 0;
}

bool Meals::EatFor(float energy) {
    while (role.Energy() < energy && EatOne())
        ;
    return role.Energy() >= energy;
}

void Meals::Fill() {
    while (eaten < ShareOfASitting * (eaten + Larder()) && EatOne())
        ;
}

bool Meals::EatOne() {
    for (std::string_view food : FoodsOf(role))
        if (float energy = FoodEnergy(food, role); role.Energy() + energy <= role.Maxenergy() && simulation.Use(food)) {
            eaten += energy;
            return true;
        }
    return false;
}

double Meals::Larder() const {
    double energy = 0;
    for (std::string_view food : FoodsOf(role))
        energy += simulation.bag.Count(food) * FoodEnergy(food, role);
    return energy;
}
