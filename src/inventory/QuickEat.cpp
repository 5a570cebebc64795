/*
 * Refills the role's energy from unlocked everyday food in the bag. Choose plans the portions, Eat
 * takes them from the bag and credits their energy, and QuickEatSure1 either eats at once or shows
 * the plan and eats on confirmation. A plan can be out of date when Eat runs, so Eat counts each
 * stack anew.
 */
#include "inventory/QuickEat.h"
#include "engine/Numbers.h"
#include "model/Food.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>

namespace {
constexpr float EverydayFoodLevel = 20; // festival food has another level
constexpr float LeastRoomForMeal = 1500;
constexpr int EatenSource = 95;

struct Meal {
    struct Course {
        std::shared_ptr<Item> food;
        int energy, count;
    };
    std::vector<Course> courses;
    float energy = 0;
};

Meal Choose(const Player& role) {
    Meal meal;
    for (const auto& stack : Player::current->bag.itemList)
        if (stack->madeType == FoodMadeType && stack->level == EverydayFoodLevel && !stack->lockItem)
            if (int energy = MealEnergy(stack->nickName, role); energy > 0)
                meal.courses.push_back({stack, energy, numbers::ToInt(stack->Count())});
    // Foods of equal energy stay in the order of the bag.
    std::ranges::stable_sort(meal.courses, std::greater(), &Meal::Course::energy);
    float room = role.Maxenergy() - role.Energy();
    for (auto& [food, energy, count] : meal.courses) {
        // With room for 2000 and foods of 900 and 150, two of the first take 1800, and the 200
        // left hold one of the second. The division relies on the filter above, which lets in only
        // an energy above 0.
        count = std::min(count, numbers::ToInt((room - meal.energy) / static_cast<float>(energy)));
        meal.energy += static_cast<float>(energy) * static_cast<float>(count);
    }
    // Foods too large for the room left go, so an empty list tells QuickEatSure1 that nothing
    // fits.
    std::erase_if(meal.courses, [](const Meal::Course& course) { return course.count < 1; });
    return meal;
}

void Eat(const Meal& meal) {
    Player& role = *Player::current;
    // The bag may have changed while the player was asked.
    for (const auto& [food, energy, count] : meal.courses) {
        double before = role.bag.Count(food->nickName);
        if (int wanted = std::min(count, numbers::ToInt(before)); wanted > 0)
            role.bag.AddItem(food.get(), false, wanted, EatenSource);
        // Credits only what has really left the bag: if 3 portions were planned but just 2 went,
        // the energy of 2 is added.
        role.SetEnergy(role.Energy() + numbers::ToFloat(energy * (before - role.bag.Count(food->nickName))));
    }
    Game().SaveGame(false);
    Game().UpdateTopUI(true, true);
    Game().ShowRollTip("自动恢复精力完成");
}
}

int MealEnergy(std::string_view name, const BaseRole& role) {
    return numbers::ToInt(RationEnergy(name, role));
}

float QuickEatSure1(bool sure) {
    const Player& role = *Player::current;
    if (role.Maxenergy() - role.Energy() < LeastRoomForMeal) {
        Game().ShowRollTip("精力马上就回复满了再等等吧");
        return 0;
    }
    Meal meal = Choose(role);
    if (meal.courses.empty()) {
        Game().ShowTip("没有食物或者食物已经上锁\n节日食物和一份就超出精力上限的，请到背包里吃");
        return 0;
    }
    if (!sure) {
        Eat(meal);
        return meal.energy;
    }
    std::string menu = "消耗\n";
    for (const auto& course : meal.courses)
        menu += GetQualityColor(*course.food) + "*" + numbers::Text(course.count) + "\n";
    // The meal is captured by value because the answer can come after this function has returned.
    // The energy returned below is then the planned one.
    Game().Confirm(menu + "可恢复" + numbers::WholeText(meal.energy) + "点精力", [meal] { Eat(meal); });
    return meal.energy;
}
