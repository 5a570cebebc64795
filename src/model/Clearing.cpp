/*
 * Empties the bag in bulk, by stars for equipment and by grade for gems. Both functions walk over
 * a copy of the bag's list and leave the removal itself to the piece or the gem. Selling relies on
 * Equipment::Recovery to refuse what must stay, while recycling checks the lock here.
 */
#include "model/Clearing.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Knapsack.h"
#include "model/NumberFormat.h"
#include "model/World.h"

namespace {
constexpr int LastCommonGrade = 9, LastGrade = 12;

// Whether a grade takes the gems with the madeType `code`: 52 to 60 for the levels 1 to 9, then 195 to 197.
bool Clears(int grade, int code) {
    // Grade 3 takes the codes 52 to 54, grade 10 only 195, and grade 13 all from 195 to 197. Grade
    // 0 takes nothing.
    constexpr int BeforeCommon = 51, BeforeGreat = 185, FirstGreat = 195, LastGreat = 197;
    if (grade <= LastCommonGrade)
        return code > BeforeCommon && code <= BeforeCommon + grade;
    return grade <= LastGrade ? code == BeforeGreat + grade : code >= FirstGreat && code <= LastGreat;
}
}

int SellEquipment(Knapsack& bag, int stars) {
    World& world = Game();
    int all = 0;
    for (int i = 1; i <= stars; i++) {
        // This piece serves only to get the star text that pieces of this grade carry, since the
        // texts are compared whole.
        Equipment wanted;
        wanted.GetQualityName(i);
        int sold = 0;
        double gold = 0;
        // The copied pointers also keep each piece alive after its sale, when its price is still
        // read.
        auto pieces = bag.equipmentList; // the bag changes on the way
        for (const auto& piece : pieces)
            if (piece->qualityName == wanted.qualityName && Equipment::Recovery(piece, false, false)) {
                sold++;
                // Recovery has just set this price.
                gold += piece->sellingPrice;
            }
        if (World::selllog)
            world.ShowRollTip("清理" + numbers::Text(i) + "阶装备共" + numbers::Text(sold) + "件获得金币" +
                              ConvertNum2(gold));
        all += sold;
    }
    world.UpdateTopUI(false, false);
    return all;
}

int RecycleGems(Knapsack& bag, int grade) {
    int recycled = 0;
    auto stacks = bag.itemList;
    for (const auto& stack : stacks) {
        // Raw stones stay whatever their madeType is.
        bool rawStone = Contains(stack->nickName, "原石");
        if (stack->lockItem || rawStone || !Clears(grade, numbers::ToInt(stack->madeType)))
            continue;
        stack->RecoveryGem();
        // Counts stacks, however many gems each holds.
        recycled++;
    }
    Game().ShowRollTip("<color=#00ff00>在洞府可以设置批量回收宝石</color>\n回收的价格是按照宝石的价值100%回收");
    Game().SaveGame(false);
    return recycled;
}
