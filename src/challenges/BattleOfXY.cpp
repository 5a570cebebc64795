/*
 * Runs the page of an activity with battlefields to fight on, a sweep paid with food and a shop
 * paid with merit. Start wires the buttons once, and the three that open a part of the activity
 * check the role's level first. The sweep goes from MoppingUp, which picks target, through
 * ShowFoods, which fills foods and the rows, to StartMoppingup, which turns the ticked rows back
 * into names. Row i of the window and foods[i] must mean the same food all along. After a sweep or
 * a trade the affected list and the score are drawn anew.
 */
#include "challenges/BattleOfXY.h"
#include "battle/StartBattle.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "inventory/ItemSlot.h"
#include "inventory/ItemText.h"
#include "model/Food.h"
#include "model/Gates.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/QualityColor.h"
#include "model/Rewards.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "shell/Facts.h"
#include "shell/TypedNumber.h"
#include <set>

using namespace xiangyang;

namespace {
constexpr std::pair<const char*, double> Presets[] = {{"Least", LeastEnergy}, {"Middle", 1e10}, {"Most", MostEnergy}};
constexpr auto SelectAll = "Dialog/Foodlist/Toggle (10)"; // it comes after the rows of foods
// ShowWares fills the rows numbered 0 to 9, so an eleventh ware would not appear.
constexpr std::size_t WareRows = 10;

const Registered<BattleOfXY> registered{"BattleOfXY"};

Player& Role() {
    return *Player::current;
}

// Whether the role has the level for the activity. If not, tells the player so.
bool IsOldEnough() {
    // The level in the tip is fixed text and does not follow gates::Xiangyang.
    if (Role().level < gates::Xiangyang)
        Game().ShowRollTip("105级才可以参与此活动");
    return Role().level >= gates::Xiangyang;
}
}

void BattleOfXY::Start() {
    // The action is copied into each handler, since the loop's variables are gone by the time a
    // button is pressed. The sweep's own button below skips the level check, because its window
    // opens only by way of MoppingUp.
    for (auto [button, action] : {std::pair{"EnterFight", &BattleOfXY::EnterFight},
                                  {"MoppingUp", &BattleOfXY::MoppingUp},
                                  {"FightShop", &BattleOfXY::FightShop}})
        OnClick(button, [this, action = action] {
            if (IsOldEnough())
                (this->*action)();
        });
    OnClick("Dialog/StartMoppingup", [this] { StartMoppingup(); });
    At(SelectAll).Get<Toggle>()->onChange.Add([this](bool state) { SelectAllToggle(state); });
    // A preset only writes plain digits into the field, such as 10000000000 for Middle.
    // StartMoppingup reads the text back, so preset and typed amounts take the same path.
    for (auto [button, energy] : Presets)
        At("Dialog").At(button).OnClick(
            [this, energy = energy] { At("Dialog/InputField").Get<InputField>()->Set(numbers::Fixed(energy, 0)); });
}

void BattleOfXY::Shown() {
    Hide("Dialog");
    Hide("FightShop/Shop");
    Facts fields;
    for (const auto& field : Battlefields()) {
        bool beaten = IsBeaten(Role(), *field);
        fields.push_back({"Lv." + numbers::Text(field->level) + " " + field->nickName,
                          beaten ? GreenOrRed("已攻下，可以扫荡", true) : "还没有攻下"});
    }
    fields.push_back(
        {"扫荡时每个敌人", numbers::Text(EnergyPerKill(Role())) + "精力，换" + numbers::Text(MeritPerKill) + "战功"});
    ShowFacts(At("Fields"), fields);
    UpdateScore();
}

void BattleOfXY::UpdateScore() {
    for (const char* text : {"Value", "FightShop/Shop/Value"})
        SetText(text, "当前战功值：" + ConvertNum2(Role().activity.FFF()));
}

void BattleOfXY::EnterFight() {
    ListAsBosses();
    Game().SelectDownFuction("Fight");
    StartBattle::instance->WaitSelect("BOSS");
    bool inRealm = Role().mo->soarState >= 1; // the realm's list of bosses has no battlefields
    Game().ShowRollTip(inRealm ? "战场在凡间的BOSS名单里，点日志旁的“凡”回去，按等级就能找到"
                               : "战场已列入BOSS名单，按等级就能找到");
}

// ---- the sweep

void BattleOfXY::MoppingUp() {
    // Kept in a member because the sweep itself starts two confirmations later, in StartMoppingup.
    // It is null when there is nothing to sweep.
    target = SweepTarget(Role());
    if (!target)
        return Game().ShowRollTip("需要先进入战场击杀目标");
    Game().Confirm("是否扫荡 " + target->nickName +
                       "\n\n默认一次消耗10亿<小于10亿算10亿>精力的食物，可以在输入框中调整\n单次最高800亿",
                   [this] {
                       ShowFoods();
                       Show("Dialog");
                   });
}

// The last child is the toggle that selects all, so it is dropped. The list must therefore have at
// least that child, and the toggle must stay last.
std::vector<Object*> BattleOfXY::FoodRows() {
    auto rows = At("Dialog/Foodlist").Children();
    rows.pop_back();
    return rows;
}

// Fills the rows. A food that is chosen stays so when the rows move up.
void BattleOfXY::ShowFoods() {
    auto rows = FoodRows();
    // The toggles have to be read against the old foods before the list is replaced. If A, B and C
    // were shown with B ticked and A is now used up, B moves to row 0 and its tick goes with it.
    std::set<std::string> chosen;
    for (std::size_t i = 0; i < foods.size(); i++)
        if (rows[i]->Get<Toggle>()->IsOn())
            chosen.insert(foods[i]);
    auto stacks = Foods(Role());
    foods.clear();
    // Rows beyond the stacks are hidden and stacks beyond the rows are left out, so foods cannot
    // grow longer than the rows it indexes.
    for (std::size_t i = 0; i < rows.size(); i++) {
        rows[i]->Show(i < stacks.size());
        if (i >= stacks.size())
            continue;
        const Item& stack = *stacks[i];
        foods.push_back(stack.nickName);
        rows[i]->Get<Toggle>()->Set(chosen.contains(stack.nickName));
        rows[i]->SetText(ColouredName(stack.nickName) + " ×" + ConvertNum2(stack.Count()) + "  <color=#93a19d>共" +
                         ConvertNum2(stack.Count() * RationEnergy(stack.nickName, Role())) + "精力</color>");
    }
    Show("Dialog/Foodlist", !foods.empty());
    Show("Dialog/Empty", foods.empty());
}

// Hidden rows are set too. That has no effect on a sweep: StartMoppingup reads just the first
// foods.size() rows, and ShowFoods sets a row anew when it shows it again.
void BattleOfXY::SelectAllToggle(bool state) {
    for (Object* row : FoodRows())
        row->Get<Toggle>()->Set(state);
}

void BattleOfXY::StartMoppingup() {
    std::vector<std::string> chosen;
    for (std::size_t i = 0; i < foods.size(); i++)
        if (FoodRows()[i]->Get<Toggle>()->IsOn())
            chosen.push_back(foods[i]);
    if (chosen.empty())
        return Game().ShowTip("你还没有选择食物\n吃饱喝足才有精力战斗嘛");
    // The amount is clamped before the question is worded, and it goes into the answer by value
    // together with the chosen names. So the player gets the sweep that was confirmed, even if the
    // field or the ticks change meanwhile.
    double energy = std::clamp(TypedNumber(At("Dialog/InputField").Get<InputField>()->Get()), LeastEnergy, MostEnergy);
    Game().Confirm("选中的物品将全部消耗\n直到食物消耗完毕\n或者\n达成预期\n<color=green>当前设定为消耗" +
                       ConvertNum2(energy) + "精力的食物</color>",
                   [this, chosen, energy] {
                       Sweep(Role(), *target, chosen, energy);
                       ShowFoods();
                       UpdateScore();
                   });
}

// ---- the shop

void BattleOfXY::FightShop() {
    if (At("FightShop/Shop").IsShown()) // a press on the shop's own background
        return;
    ShowWares();
    Show("FightShop/Shop");
    Game().ShowRollTip("战功商店已经打开");
}

void BattleOfXY::ShowWares() {
    auto wares = Wares(Role());
    for (std::size_t i = 0; i < WareRows; i++) {
        Object& row = At("FightShop/Shop/NormalLevelItem" + std::to_string(i));
        row.Show(i < wares.size());
        if (i >= wares.size())
            continue;
        const Ware& ware = wares[i];
        bool affordable = CanAfford(Role(), ware);
        if (auto item = GetItem(ware.name, ByName))
            ShowInSlot(row.At("Cell"), *item);
        // The count is named only when one trade brings more than one piece.
        row.At("Title").SetText("兑换" +
                                (ware.count > 1 ? RewardsText({{ware.name, ware.count}}) : ColouredName(ware.name)));
        row.At("Note").SetText("背包里有" + ConvertNum2(Role().bag.Count(ware.name)) + "  " + ware.note);
        row.At("Price").SetText("需要" + ConvertNum2(ware.price) + "战功");
        Layouter::SetStyles(row.At("Price"), affordable ? "tag tag-open" : "tag");
        row.SetInteractable(affordable);
        // The handler holds its own copy of the ware, because wares ends with this method.
        row.SetOnClick([this, ware] { Choose(ware); });
    }
    UpdateScore();
}

// Trades at once when the toggle is on, and otherwise asks first and reports success. Both ways
// end in ShowWares, since a trade changes the merit and with it which rows can still be pressed.
void BattleOfXY::Choose(const Ware& ware) {
    auto item = GetItem(ware.name, ByName);
    if (!item)
        return Game().ShowRollTip("数据库中无此物品\n请联系GM或者群主");
    if (At("FightShop/Shop/Toggle").Get<Toggle>()->IsOn()) {
        NewMethod(Role(), ware);
        // ware refers to the copy inside the row's click handler, and ShowWares sets new handlers,
        // so ware is not read after this call. The question below takes a copy for the same
        // reason.
        return ShowWares();
    }
    Game().Confirm("是否要兑换" + ColouredName(ware.name) + "\n等级需求:" + numbers::Text(item->level) + "\n" +
                       IntroductionOf(*item),
                   [this, ware] {
                       if (NewMethod(Role(), ware))
                           Game().ShowTip("兑换成功，得到" + ColouredName(ware.name));
                       ShowWares();
                   });
}
