/*
 * Runs the collection page: drawing pets, listing them and raising their levels. Single draws and
 * the batches of a mass summon both go through GetPet, which shows the result, redraws the list
 * and saves. Level changes go through RefreshAndSave instead. `reState` remembers the pet whose
 * level button was pressed last, and `summoning` marks a mass summon whose closing save is still
 * due.
 */
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "model/NumberFormat.h"
#include "model/PetBonus.h"
#include "model/Player.h"
#include "model/World.h"
#include "pets/Pet.h"
#include "pets/PetLevels.h"
#include "pets/PetNames.h"
#include "pets/Refining.h"
#include "pets/Summoning.h"

namespace {
constexpr int LargestSummon = 10'000;
constexpr int MassSummonAbove = 100'000;
constexpr double BetweenBatches = 0.3; // seconds
constexpr auto List = "PetCall/Scroll View", Result = "PetCall/CallResult";

// The path of the pet's row in the list, where the strongest comes first.
std::string RowOf(int pet) {
    // The numbers run backwards: pet LastPet has "One (1)", and pet 1 has the last row.
    return std::string(List) + "/Viewport/Content/One (" + numbers::Text(LastPet + 1 - pet) + ")";
}

std::string WithStars(int pet) {
    return GetQuanlityColor(pet) + "   " + numbers::Text(GetStarNo(pet)) + "星";
}

Kennel1& Kennel() {
    return Player::current->mo->kenl;
}
}

void Pet::WireCollection() {
    OnClick("PetCall/Cost/One", [this] { GetPet(10); });
    OnClick("PetCall/Cost/Ten", [this] { GetPet(100); });
    OnClick("PetCall/Cost/Hundred", [this] { GetPet(1000); });
    OnClick("PetCall/Cost/Thousand", [this] { SummonMany(); });
    for (int pet = 1; pet <= LastPet; pet++) {
        Object& row = At(RowOf(pet));
        row.OnClick([this, pet] { ViewPet(pet); });
        row.At("Up").OnClick([this, pet] { PetLevelUP(pet); });
        row.At("Fight").OnClick([this, pet] { FightPet(pet); });
    }
}

void Pet::PetCall() {
    reState = 0;
    UpdatePetBag();
    OpenPanel("PetCall");
    At(List).Get<ScrollView>()->ScrollTo(0);
}

void Pet::UpdatePetBag() {
    const Kennel1& kennel = Kennel();
    GetPetMaxLevelChip(*Player::current->mo);
    int stones = Player::current->LingShi();
    SetText("PetCall/Cost/Text", "灵石召唤：1灵石召唤1次     剩余灵石：" + numbers::Text(stones));
    // SummonMany compares with the same limit, so the label and what the button does must change
    // together. At exactly 100,000 stones it is still a single summon of 10,000.
    SetText("PetCall/Cost/Thousand", stones > MassSummonAbove ? "全部召唤" : "1万次");
    int owned = 0;
    for (int pet = 1; pet <= LastPet; pet++) {
        Object& row = At(RowOf(pet));
        // The count is -1 for a pet never drawn, and 0 already means that the player owns it.
        row.Show(kennel.Copies(pet) >= 0);
        if (!row.IsShown())
            continue;
        owned++;
        bool full = kennel.Level(pet) >= FullPetLevel;
        Layouter::SetStyles(row.At("Mark"), "quality" + numbers::Text(GetStarNo(pet)));
        row.At("Name").SetText(WithStars(pet) + "   " + GetPetLevel(kennel, pet));
        row.At("Count").SetText(full ? "已满级" : "拥有:" + numbers::Text(SpareCopies(kennel, pet)));
        // This changes the look alone. The button still reacts, and PetLevelUP then says what is
        // missing.
        Layouter::SetStyles(row.At("Up"), CanRaisePet(kennel, pet) ? "chosen" : "quiet");
        row.At("Fight").SetText(kennel.curP == pet ? "<color=gold>统帅</color>" : "任命");
    }
    Show("PetCall/Empty", owned == 0);
    SetText("PetCall/Owned", "已收集 " + numbers::Text(owned) + "/" + numbers::Text(LastPet));
    SetText("PetCall/Food", "狗粮 <color=gold>" + numbers::Text(kennel.gl) + "</color>");
}

void Pet::ViewPet(int pet) {
    // One number serves two units because there are 100 levels: 0.02 percent a level makes 2
    // percent at full level, which as a fraction is 0.02 again.
    float share = GetStarAtt(pet) * 5;
    Game().ShowDialog({At(RowOf(pet)).At("Other").Text() + "\n每级提升角色 " + numbers::Text(share) +
                           "% 角色总攻击、总防御、总生命。满级提升 " + ToPercent(share) +
                           "\n统帅是5星时加这么多攻击和生命，防御不加",
                       GetQuanlityColor(pet)});
}

// ---- summoning

bool Pet::GetPet(int count) {
    // Without a tally nothing was drawn, so the page and the save stay as they are. The mass
    // summon takes the false as its sign to stop.
    auto tally = Summon(*Player::current, count);
    if (!tally)
        return false;
    // A draw in between breaks the pair of presses that offers the quick level-up.
    reState = 0;
    ShowDrawn(*tally);
    UpdatePetBag();
    Game().SaveGame(false);
    return true;
}

void Pet::ShowDrawn(const Kennel1& tally) {
    std::string names = "召唤结果：", counts;
    auto list = [&](int pet, int count) {
        if (count < 1)
            return;
        names += "\n" + WithStars(pet);
        counts += "\n数量：" + numbers::Text(count);
    };
    list(PetFood, tally.gl);
    // Since counting starts at -1, a tally of 0 means one pet drawn and 4 means five. Those at -1
    // become 0, which `list` skips.
    for (int pet = LastPet; pet >= 1; pet--)
        list(pet, tally.Copies(pet) + 1); // a pet never drawn has -1
    Object& lines = At(Result).At("Scroll View (1)");
    lines.At("Viewport/Content/Text").SetText(names);
    lines.At("Viewport/Content/Text (1)").SetText(counts);
    lines.Get<ScrollView>()->ScrollTo(0);
    Show(Result);
}

void Pet::SummonMany() {
    int stones = Player::current->LingShi();
    if (stones <= MassSummonAbove) {
        GetPet(LargestSummon);
        return;
    }
    // Only whole batches are drawn: 125,000 stones make 12 batches and leave 5,000.
    int batches = stones / LargestSummon;
    std::string many = numbers::Text(batches);
    std::string question =
        "是否消耗" + many + "万灵石召唤" + many + "万次，次数越多，手机卡住的概率越大。请耐心等待。。。";
    Game().ShowRollTip(question);
    Game().Confirm(question, [this, batches] {
        // Stops a run that is still going, so that two loops don't draw side by side.
        StopTasks();
        Run(waitSuoha(batches));
    });
}

// Summons in batches. Each is saved at once, so that the game may end at any moment; only the upload waits for the last
// one.
Task Pet::waitSuoha(int batches) {
    summoning = true;
    for (int done = 1; done <= batches; done++) {
        // The wait returns control to the game between batches, so the page can show the progress.
        co_await Seconds(BetweenBatches);
        if (!GetPet(LargestSummon))
            break;
        SetText("PetCall/CallResult/Progress", numbers::Text(done) + "/" + numbers::Text(batches) + "万次");
    }
    EndMassSummon();
}

void Pet::EndMassSummon() {
    // Reached both when the batches end and when the page is hidden. Clearing the flag while
    // testing it lets the first call do the closing save and makes a second one do nothing.
    if (!std::exchange(summoning, false))
        return;
    SetText("PetCall/CallResult/Progress", "");
    Game().SaveGame(true);
}

// ---- levels

void Pet::PetLevelUP(int pet) {
    Kennel1& kennel = Kennel();
    if (kennel.Level(pet) >= FullPetLevel) {
        reState = 0;
        return Game().ShowTip("当前宠物已经满级，无法继续提升");
    }
    // Stores this pet and compares it with the one before: pressing pet 5 twice gives true the
    // second time, while pet 5 and then pet 6 gives false. It happens before the attempt, so a
    // refused press counts as the first one too.
    bool again = std::exchange(reState, pet) == pet;
    // The refusal counts the food that refining can spend, though a level takes `gl`.
    if (!RaisePet(kennel, pet))
        return Game().ShowTip("材料不足，提升宠物等级需要\n" + GetQuanlityColor(pet) +
                              numbers::Text(SpareCopies(kennel, pet)) + "/5，狗粮" + numbers::Text(kennel.sgl) + "/10");
    Game().ShowRollTip("升级成功，" + GetQuanlityColor(pet) + "当前为" + GetPetLevel(kennel, pet));
    RefreshAndSave();
    // Comes after the single level has been made and saved, so declining the offer loses nothing.
    if (again)
        Game().Confirm("是否快速升级当前宠物", [this, pet] { QuickLevelUp(pet); });
}

void Pet::QuickLevelUp(int pet) {
    auto [levels, lowOnFood] = RaiseQuickly(*Player::current->mo, pet);
    // The next press on this pet counts as a first one again.
    reState = 0;
    // Levels can have been gained even if the food then ran low, so this doesn't exclude the
    // message about food below.
    if (levels > 0) {
        Game().ShowRollTip("升级成功，" + GetQuanlityColor(pet) + "当前为" + GetPetLevel(Kennel(), pet));
        RefreshAndSave();
    }
    if (lowOnFood)
        Game().ShowTipALL("狗粮拥有1000颗以上才能使用快速升级");
    else
        Game().Confirm("当前宠物快速升级完毕\n是否一键升级所有宠物", [this] { LevelUpAll(); });
}

void Pet::LevelUpAll() {
    int levels = RaiseAllPets(Kennel());
    if (levels == 0)
        return Game().ShowTip("没有宠物可以升级\n每级需要5只同名宠物和10狗粮");
    // One refresh after all the raises is enough, and it saves them together.
    RefreshAndSave();
    Game().ShowTip("一键升级完毕，所有宠物共提升" + numbers::Text(levels) + "级");
}
