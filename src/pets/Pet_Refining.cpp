/*
 * Runs the body-refining page: it opens once the pets' levels add up to enough, shows the refining
 * lines as cards, and turns a press on a card into one step or, after a question, a whole series.
 * Refine and its neighbours decide what a step costs and whether it is allowed. The code here
 * hands them the current player's MMOrpg, passes on their refusals, and after a success redraws
 * the page, then refreshes and saves.
 */
#include "engine/Numbers.h"
#include "model/Player.h"
#include "model/World.h"
#include "pets/Commander.h"
#include "pets/Pet.h"
#include "pets/PetLevels.h"
#include "pets/Refining.h"

namespace {
constexpr int LevelsToOpen = 500;
// With more food than this, a press asks before spending all it can; with exactly 10,000 or less
// it buys a single level.
constexpr int MostFoodUnasked = 10'000;

std::string CardOf(int line) {
    return "PetBody/TheHeart/HeartItem (" + numbers::Text(line) + ")";
}

MMOrpg& Pets() {
    return *Player::current->mo;
}

std::string Success(int line, int steps) {
    const LianTi& entry = Pets().LT[line];
    return "成功将 " + entry.nick + " 升到" + numbers::Text(entry.lv) + "消耗 " +
           numbers::Text(steps * FoodPerRefining) + " 狗粮";
}
}

void Pet::WireRefining() {
    for (int line = 0; line < RefiningLines; line++)
        OnClick(CardOf(line) + "/Fight (2)", [this, line] { UpgradeLT(line); });
    // Tested only when the buttons are wired. A line that fills up later keeps its button, and the
    // refusal from Refine stops it.
    for (int line : {EnemyAttack, EnemyLife, DamageTaken})
        if (IsFullyRefined(Pets(), line)) {
            At(CardOf(line) + "/Fight (2)").SetInteractable(false);
            SetText(CardOf(line) + "/Fight (2)/Text", "已满级");
        }
}

void Pet::PetBody() {
    if (int levels = TotalPetLevels(Pets().kenl); levels < LevelsToOpen)
        return Game().ShowTip("所有宠物总等级达到500级后开启炼体\n当前宠物总等级为" + numbers::Text(levels) + "级");
    OpenPanel("PetBody");
    UpdateLianTi();
}

void Pet::UpdateLianTi() {
    SetText("PetBody/Text (1)", "当前拥有狗粮：" + numbers::Text(GetPetMaxLevelChip(Pets())) +
                                    "粒\n宠物满级之后会自动将多余的宠物转换为狗粮");
    for (int line = 0; line < RefiningLines; line++)
        SetText(CardOf(line) + "/Text", DescribeRefining(Pets(), line));
}

void Pet::UpgradeLT(int line) {
    if (int food = GetPetMaxLevelChip(Pets()); food > MostFoodUnasked && !IsFullyRefined(Pets(), line)) {
        // Rounds down: 25,400 food makes 25 steps. The line's cap is not considered here, so
        // RefineMany may stop sooner.
        int steps = food / FoodPerRefining;
        std::string question =
            "是否升级" + numbers::Text(steps) + "次当前炼体，次数越多，手机卡住的概率越大。请耐心等待。。。";
        Game().ShowRollTip(question);
        return Game().Confirm(question, [this, line, steps] { RefineMany(line, steps); });
    }
    if (Game().Refuses(Refine(Pets(), line)))
        return;
    Game().ShowRollTip(Success(line, 1));
    UpdateLianTi();
    RefreshAndSave();
}

void Pet::RefineMany(int line, int steps) {
    int done = 0;
    std::string refusal;
    // An empty refusal means that the step was made. A line at 95 of 100 takes 5 of 25 steps, and
    // the reason for stopping is kept for the closing tip.
    while (done < steps && (refusal = Refine(Pets(), line)).empty())
        done++;
    if (done == 0)
        return Game().ShowTip(refusal);
    // Each step lets the commander rise by a level if he has the experience for it. RefreshAndSave does that for the
    // last one.
    for (int step = 1; step < done; step++)
        LevelUP(Pets().petinfo);
    UpdateLianTi();
    RefreshAndSave();
    Game().ShowTip(Success(line, done) + (refusal.empty() ? "" : "\n" + refusal));
}
