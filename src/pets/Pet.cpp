/*
 * Shows the commander's page, and leads each change to a pet through the same steps.
 * RefreshAndSave first recalculates the values, then redraws the collection and the commander, and
 * saves last, so that a level gained while redrawing is in the save too. Feeding and the choice of
 * a commander ask the player first and do their work in the callback. The handlers for the
 * collection and for refining are wired from Start as well.
 */
#include "pets/Pet.h"
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include "model/PetBonus.h"
#include "model/Player.h"
#include "model/World.h"
#include "pets/Commander.h"
#include "pets/PetNames.h"
#include "pets/Refining.h"
#include "shell/Pages.h"

namespace {
constexpr float PercentPerCommanderLevel = 0.2F;

const Registered<Pet> registered{"Pet"};

std::string CommandersShare(int pet) {
    // A pet of 3 stars gives "6".
    return numbers::Text(2 * GetStarNo(pet));
}

// The player is told CommandersShare, but no rule uses it. This line says what the commander's stars really do.
constexpr auto WhatStarsDo = "\n宠物的加成与统帅的星级成正比";
}

void Pet::Start() {
    WirePages(At("Bar"), [this](const std::string& page) { SelectPage(page); });
    OnClick("PetPeiYang/Button (5)", [this] { AskToFeed(); });
    OnClick("PetPeiYang/LevelUp", [this] { RefreshAndSave(); });
    WireCollection();
    WireRefining();
}

void Pet::Shown() {
    UpdatePetUI();
    OpenPanel("PetPeiYang");
}

void Pet::Hidden() {
    // EndMassSummon writes to the page, so it needs a living node.
    if (node.IsAlive())
        EndMassSummon();
}

void Pet::SelectPage(const std::string& page) {
    // These two prepare and open their panels themselves; the remaining pages get the commander's
    // data refreshed before they open.
    if (page == "PetCall")
        return PetCall();
    if (page == "PetBody")
        return PetBody();
    ShowCommander();
    OpenPanel(page);
}

void Pet::OpenPanel(const std::string& page) {
    ShowOneOf(node, At("Bar"), page);
}

void Pet::PromoteWuxing() {
    PetCall();
    Game().ShowTip("敬请期待");
}

void Pet::RefreshAndSave() {
    UpdatePetAtt(*Player::current);
    UpdatePetBag();
    UpdatePetUI();
    Game().SaveGame(true);
}

// ---- the commander

void Pet::UpdatePetUI() {
    // Takes one level at a time, also when the page is merely shown. With 2e10 experience at level
    // 1, the first call pays 5e9 and leaves 1.5e10 at level 2. That still exceeds the 1e10 needed
    // next, so ShowCommander offers the button, which comes back here through RefreshAndSave.
    LevelUP(Player::current->mo->petinfo);
    ShowCommander();
    Game().UpdateTopUI(true, true);
}

void Pet::ShowCommander() {
    const MMOrpg& pets = *Player::current->mo;
    int pet = pets.kenl.curP;
    Object& page = At("PetPeiYang");
    page.At("Icon").SetSprite("DrMonsterLv2/Pet" + numbers::Text(pet));
    page.At("NickName").SetText(GetQuanlityColor(pet));
    page.At("ATT6 (1)")
        .SetText("统帅：" + GetQuanlityColor(pet) + " " + GetStar(pet) + " " + GetPetLevel(pets.kenl, pet) +
                 "\n统帅BUFF：提升宠物总面板属性 " + CommandersShare(pet) + " %" + WhatStarsDo);

    const PetInfo& commander = pets.petinfo;
    float needed = GetPetInfo(commander);
    page.At("Level").SetText("LV." + numbers::Text(commander.petLV));
    // The experience can exceed the need while further levels wait, so the bar stops at full.
    page.At("Exp/Image").SetFill(std::min(commander.petExp / needed, 1.F));
    page.At("Exp/Text").SetText(ConvertNum2(commander.petExp) + "/" + ConvertNum2(needed));
    page.At("LevelUp").Show(CanLevelUP(commander));
    ShowBonuses();
}

void Pet::ShowBonuses() {
    const MMOrpg& pets = *Player::current->mo;
    auto refined = [&](RefiningLine line) { return numbers::ToFloat(RefinedPercent(pets, line)); };
    auto bonus = [](const std::string& name, float percent, int decimals) {
        return "\n" + name + "<color=gold>+" + numbers::Fixed(percent, decimals) + "%</color>";
    };
    // `att` is a fraction and the other shares are percentages: 0.05 becomes 5 here. The
    // commander's level adds to attack alone, 10% at level 50, while attack and life both get the
    // collection's share.
    float collection = pets.petinfo.att * 100;
    float commander = PercentPerCommanderLevel * static_cast<float>(pets.petinfo.petLV);
    SetText("PetPeiYang/ATT3",
            "宠物当前带来的加成" + bonus("角色总攻击", collection + commander + refined(OwnAttack), 6) +
                bonus("降低目标攻击", refined(EnemyAttack), 2) + bonus("角色总生命", collection + refined(OwnLife), 6));
    SetText("PetPeiYang/ATT6", bonus("降低目标生命", refined(EnemyLife), 2) +
                                   bonus("角色最终伤害", refined(FinalDamage), 3) +
                                   bonus("角色伤害减免", refined(DamageTaken), 3));
}

void Pet::AskToFeed() {
    // Worked out when the question appears, so it describes the bag at that moment; Feed looks at
    // the bag anew after the player agrees.
    std::string besides = MealBesidesGems(*Player::current);
    Game().Confirm("宠物升级会将身上的宝石积分和背包中的所有\n未上锁宝石消耗，包括原石，请将贵重的宝石进行上锁\n"
                   "V13以上的玩家还会自动将神级宝石精华转换成神宝石进行喂养" +
                       (besides.empty() ? "" : "\n\n这次除宝石外将消耗\n" + besides),
                   [this] { Feed(); });
}

void Pet::Feed() {
    Player& role = *Player::current;
    const PetInfo& commander = role.mo->petinfo;
    // A copy, because `commander` refers to the live data that feeding changes.
    float before = commander.petExp;
    int fed = FeedCommander(role);
    // Each kind of gem that was fed, or stays because it is locked, has shown a toast. Of several the player may miss
    // some, so they need a summary.
    if (fed == 0)
        Game().ShowRollTip("没有可以喂的宝石");
    else if (fed + std::ssize(role.bag.FindGemPrice()) > 1)
        Game().ShowTip("喂养完毕，宠物共增加" + ConvertNum2(commander.petExp - before) + "点经验");
    // Has to follow the summary: a level-up subtracts its cost from the experience, and the
    // difference to `before` would come out too small.
    RefreshAndSave();
}

void Pet::FightPet(int pet) {
    // The callback runs after this method has returned, so it holds its own copies of the name and
    // the number.
    std::string name = GetQuanlityColor(pet);
    Game().Confirm("是否任命 " + name + " 为统帅\n该宠物作为统帅可提升所有宠物 " + CommandersShare(pet) + "% 面板属性" +
                       WhatStarsDo,
                   [this, pet, name] {
                       Player::current->mo->kenl.curP = pet;
                       Game().ShowTip("已经将" + name + "任命为统帅");
                       RefreshAndSave();
                   });
}
