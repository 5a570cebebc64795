/*
 * Shows the nine hearts as cards and one of them in a window, which raises it by 1, 10 or 100
 * levels a press. A card's press sets `opened`, and everything in the window, its skill buttons
 * included, works on that heart. Costs, refusals and the raising itself come from hearts; this
 * code only displays them and limits how often Learn gets through. Start binds the buttons, and
 * Fill redraws the list and, if it is open, the window.
 */
#include "progression/HeartPanel.h"
#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/ActiveSkills.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "progression/Hearts.h"
#include "progression/Looks.h"
#include "progression/SkillPanel.h"
#include "shell/ItemCell.h"
#include <algorithm>
#include <utility>

namespace {
constexpr int Steps[] = {1, 10, 100};
constexpr int PressesPerSecond = 4;
constexpr float FullLevel = 8192;

const Registered<HeartPanel> registered{"HeartPanel"};

// Cards count from 0: heart 1 is "HeartItem (0)".
std::string CardOf(int index) {
    return "HeartItem (" + numbers::Text(index - 1) + ")";
}

// The heart's cell, whose colour goes from white to red as the level rises.
CellLook LookOf(const Heart& heart) {
    constexpr float coloursFrom[] = {0, 30, 70, 120, 350, 1024, 4096, 8192};
    // At level 100 the steps 0, 30 and 70 are reached, so the quality is 4; from 8192 on it is 9.
    auto reached = std::ranges::count_if(coloursFrom, [&](float level) { return heart.CurrentLevel() >= level; });
    return {.mark = FirstCharacter(heart.nickName), .quality = 1 + static_cast<int>(reached)};
}

std::string Information(const Player& role, const Heart& heart) {
    const std::string gap(5, ' ');
    // When there is no next level the cost is shown as 0.
    hearts::Cost cost = hearts::GetHeartExp(heart).value_or(hearts::Cost{});
    bool free = hearts::CountScrolls(role) >= 1;
    auto line = [&](const std::string& what, double owned, double needed) {
        // While a scroll would pay, the needed amounts stay uncoloured, because experience and
        // gold aren't spent.
        return "\n拥有" + what + ":" + ConvertNum2(owned) + gap + "需要" + what + ":" +
               (free ? ConvertNum2(needed) : GreenOrRed(ConvertNum2(needed), owned >= needed));
    };
    return "学习等级:" + numbers::WholeText(heart.learnLevel) + gap +
           "当前等级:" + numbers::WholeText(heart.CurrentLevel()) + gap +
           "最高等级:" + numbers::WholeText(heart.maxLevel) + line("经验", role.Exp(), cost.exp) +
           line("金币", role.Gold(), cost.gold);
}
}

void HeartPanel::Start() {
    for (int index = 1; index <= HeartCount; index++)
        OnClick(CardOf(index), [this, index] { ShowHeart(index); });
    for (int levels : Steps)
        Window().At(numbers::Text(levels)).OnClick([this, levels] { ChooseStep(levels); });
    Window().At("Learn").OnClick([this] { Learn(); });
    // The handler asks for Opened() when pressed, so one set of buttons serves every heart. The
    // number of buttons comes from heart 1, which is open at the start.
    for (std::size_t i = 0; i < Opened().Skills().size(); i++)
        Window().At("Skill" + numbers::Text(static_cast<int>(i + 1))).OnClick([this, i] {
            SkillPanel::ShowSkill(*Opened().Skills()[i]);
        });
}

// The window is a sibling of this panel, not part of it, so it must be hidden separately, as must
// the skill's.
void HeartPanel::Hidden() {
    Window().Hide();
    SkillPanel::HideSkill();
}

void HeartPanel::Fill() {
    FillList();
    if (Window().IsShown())
        FillWindow();
}

Object& HeartPanel::Window() {
    return node.Parent()->At("ShowHeart");
}

Heart& HeartPanel::Opened() const {
    return Player::current->HeartAt(opened);
}

void HeartPanel::FillList() {
    const Player& role = *Player::current;
    SetText("Total", "心法总等级 <color=gold>" + numbers::WholeText(hearts::TotalLevel(role)) + "</color>");
    for (int index = 1; index <= HeartCount; index++) {
        const Heart& heart = role.HeartAt(index);
        Object& card = At(CardOf(index));
        card.SetInteractable(heart.use);
        DrawCell(card.At("Cell"), LookOf(heart));
        card.At("Text").SetText(heart.nickName + " Lv." + numbers::WholeText(heart.CurrentLevel()) +
                                (heart.CurrentLevel() == FullLevel ? "<color=red> (已满级)</color>" : ""));
        std::string taught = index == 1 ? "加入门派或15级时学会" : "15级时学会";
        card.At("State").SetText(
            heart.use ? heart.introduce : taught + "；有心法书，" + numbers::WholeText(heart.learnLevel) + "级就能学");
        card.At("Ready").Show(hearts::CanRaise(role, heart));
    }
}

void HeartPanel::ShowHeart(int index) {
    // Set first, because Opened() and the filling below read it.
    opened = index;
    if (!Opened().use)
        return Game().ShowTip("还没有学会此心法");
    // Without a next level the player is told so, but the window still opens to show the heart and
    // its skills.
    if (!hearts::GetHeartExp(Opened()))
        Game().ShowTip(hearts::Refusal(*Player::current, Opened()));
    FillWindow();
    Window().Show();
}

void HeartPanel::FillWindow() {
    const Player& role = *Player::current;
    Heart& heart = Opened();
    Object& window = Window();
    DrawCell(window.At("Cell"), LookOf(heart));
    window.At("Name").SetText(heart.nickName);
    window.At("Introduce").SetText(heart.introduce);
    window.At("Information").SetText(Information(role, heart));
    double scrolls = hearts::CountScrolls(role);
    window.At("Scrolls").Show(scrolls >= 1);
    window.At("Scrolls").SetText("心法直升卷还有" + ConvertNum2(scrolls) + "张，先用它，" +
                                 (scrolls < lvv ? "用完再花经验和金币" : "不花经验和金币"));
    // The sum covers the chosen step, while `lifts` looks at a single level: if paying for the
    // first one already raises the role, the experience goes there too, and the line says so
    // instead of promising to rise until all is spent.
    hearts::Cost sum = hearts::CostOfLevels(heart, lvv);
    bool lifts = hearts::PayingRaisesRole(role, hearts::CostOfLevels(heart, 1));
    // Shown only for steps of 10 or 100 without a scroll, and not at the highest level, where the
    // sum is 0.
    window.At("Sum").Show(lvv > 1 && sum.exp > 0 && scrolls < 1);
    window.At("Sum").SetText(numbers::Text(lvv) + "级共要经验" + ConvertNum2(double{sum.exp}) + "、金币" +
                             ConvertNum2(double{sum.gold}) + (lifts ? "；经验会先让角色升级" : "；不够就升到花完为止"));
    int place = 0;
    for (const Skill* skill : heart.Skills()) {
        Object& button = window.At("Skill" + numbers::Text(++place));
        button.At("Text").SetText(skill->nickName);
        button.At("State").SetText(skill->use ? GreenOrRed(numbers::Text(skill->Level()) + "级", true) : "未学会");
    }
}

void HeartPanel::ChooseStep(int levels) {
    lvv = levels;
    for (int step : Steps)
        SetChosen(Window().At(numbers::Text(step)), step == lvv);
    FillWindow();
}

void HeartPanel::Learn() {
    // The press is counted before Raise, so a refused raise uses it up as well.
    if (SpendPress())
        hearts::Raise(*Player::current, Opened(), lvv);
    else
        Game().ShowDialog({.text = "点击过快", .insistent = true});
}

// Whether one more press is allowed in this second. A press for many levels uses up all that are left.
bool HeartPanel::SpendPress() {
    // Stores the new second and compares it with the old one in one step. The first press in a new
    // second refills the allowance; since countedSecond starts at -1, so does the very first
    // press.
    if (int second = numbers::ToInt(Clock::Real()); std::exchange(countedSecond, second) != second)
        limitlvskill = PressesPerSecond;
    if (limitlvskill == 0)
        return false;
    // Four single presses bring 4 down to 0, and a fifth is refused until the second changes. A
    // press for 10 levels sets 0 at once, but is still allowed after one to three single ones.
    limitlvskill = lvv > 1 ? 0 : limitlvskill - 1;
    return true;
}
