#include "model/Food.h"
#include "model/BaseRole.h"
#include <cmath>
#include <span>

namespace {

// A food's energy is the sum of these parts. Better foods give more to a stronger role.
struct Food {
    std::string_view name;
    float energy = 0;        // the same for everybody
    float secondsOfGain = 0; // times the energy that the role gains a second
    float shareOfEnergy = 0; // times the role's energy cap
};
constexpr Food Foods[] = {
    {"面包", 1800.25f},
    {"汉堡", 3600.26f},
    {"炒面", 7200.27f},
    {"煎饼", 14400.28f},
    {"烧鸡", 28800.29f},
    {"牛排", 57600.21f},
    {.name = "蛋炒饭", .secondsOfGain = 14400.25f},
    {.name = "咖喱饭", .secondsOfGain = 28800.25f},
    {.name = "青椒肉丝", .secondsOfGain = 43200.25f},
    {.name = "鱼香肉丝", .shareOfEnergy = 0.5f},
    {.name = "粽子", .shareOfEnergy = 0.6f},
    {.name = "饺子", .shareOfEnergy = 0.6f},
};
constexpr Food Rations[] = {{"面包", 1800},         {"汉堡", 3600},          {"炒面", 7200},       {"煎饼", 14400},
                            {"烧鸡", 28800},        {"牛排", 57600},         {"蛋炒饭", 0, 14401}, {"咖喱饭", 0, 28801},
                            {"青椒肉丝", 0, 43201}, {"鱼香肉丝", 0, 0, 0.5f}};

float EnergyIn(std::span<const Food> foods, std::string_view name, const BaseRole& role) {
    for (const Food& food : foods)
        if (food.name == name)
            return food.energy + food.secondsOfGain * role.Excessenergy() + food.shareOfEnergy * role.Maxenergy();
    return 0;
}

}

float FoodEnergy(std::string_view name, const BaseRole& role) {
    return EnergyIn(Foods, name, role);
}

float RationEnergy(std::string_view name, const BaseRole& role) {
    return std::trunc(EnergyIn(Rations, name, role));
}
