/*
 * Works out how much food refining may still spend and spends it on levels. No purchase is booked
 * as a deduction: the balance is computed afresh from the food, the spare copies and the levels
 * already bought, so adding a level is itself the payment. Refine depends on this, testing the
 * balance and then the cap before it adds one.
 */
#include "pets/Refining.h"
#include "engine/Numbers.h"
#include "model/MMOrpg.h"
#include "model/PetBonus.h"
#include "pets/PetLevels.h"
#include <cmath>

namespace {
constexpr int LowCap = 100, HighCap = 10'000;

struct Line {
    int cap;
    const char* verb;
    double percentPerLevel;
    const char* of;
};
// Rows follow the places in LT, so moving one changes what levels already bought give. Level 40 of
// the first row gives 40 * 0.3 = 12 per cent.
constexpr Line Lines[RefiningLines] = {{HighCap, "增加", 0.3, "攻击"},     {LowCap, "降低", 0.3, "目标攻击"},
                                       {HighCap, "增加", 0.5, "生命"},     {LowCap, "降低", 0.5, "目标生命"},
                                       {HighCap, "增加", 0.5, "最终伤害"}, {LowCap, "增加", 0.2, "伤害减免"},
                                       {LowCap, "增加", 1, "攻击"},        {LowCap, "增加", 1, "攻击"}};
}

int GetPetMaxLevelChip(MMOrpg& pets) {
    Kennel1& kennel = pets.kenl;
    double food = kennel.gl;
    // Copies of a full pet beyond those its levels account for count as food, doubled for each
    // star: 3 spare copies of a four-star pet give 3 * 2^4 = 48.
    for (int pet = 1; pet <= LastPet; pet++)
        if (kennel.Level(pet) >= FullPetLevel)
            food += std::ldexp(kennel.Copies(pet) - FullPetLevel * CopiesPerLevel, GetStarNo(pet));
    for (const LianTi& line : pets.LT)
        food -= static_cast<double>(line.lv) * FoodPerRefining;
    return kennel.sgl = numbers::ToInt(food);
}

double RefinedPercent(const MMOrpg& pets, int line) {
    return pets.LT[line].lv * Lines[line].percentPerLevel;
}

std::string DescribeRefining(const MMOrpg& pets, int line) {
    return pets.LT[line].nick + "   Lv." + numbers::Text(pets.LT[line].lv) + "   " + Lines[line].verb +
           numbers::Text(RefinedPercent(pets, line)) + "%" + Lines[line].of;
}

bool IsFullyRefined(const MMOrpg& pets, int line) {
    return pets.LT[line].lv >= Lines[line].cap;
}

std::string Refine(MMOrpg& pets, int line) {
    LianTi& entry = pets.LT[line];
    if (int food = GetPetMaxLevelChip(pets); food < FoodPerRefining)
        return "将 " + entry.nick + " 升到" + numbers::Text(entry.lv + 1) + "需要消耗 " + numbers::Text(food) +
               "/1000 狗粮";
    if (IsFullyRefined(pets, line))
        return Lines[line].cap == HighCap ? "已经达到上限2，无法继续升级" : "已经达到上限，无法继续升级";
    entry.lv++;
    // Called for its side effect: `sgl` must reflect the level just added.
    GetPetMaxLevelChip(pets);
    return "";
}
