/*
 * Gathers the forge's exchanges on one page with two inner windows, one for the tiers of worn
 * pieces and one for the gems of a chosen level. Start binds the buttons, most of them to a
 * question whose confirmation runs the exchange in another module. Fill redraws the page and
 * whichever inner window is open. The chosen gem level is the state that GemChange leaves for
 * ShowGems.
 */
#include "equipment/ForgePanel.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "equipment/DivineTiers.h"
#include "equipment/FoodConversion.h"
#include "equipment/HighGems.h"
#include "equipment/Price.h"
#include "equipment/Surplus.h"
#include "equipment/WornRows.h"
#include "inventory/ItemSlot.h"
#include "model/Brief.h"
#include "model/Gems.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include "progression/Looks.h"
#include "shell/ItemCell.h"

namespace {
// One mark for each level from FirstHighGem on, indexed by level - FirstHighGem. A higher
// LastHighGem needs a further mark here.
constexpr const char* GradeMarks[] = {"神", "皇", "帝", "真", "蛮", "霸", "虚", "超"};
constexpr int LastStrengthGem = 15;

const Registered<ForgePanel> registered{"ForgePanel"};

// The first material that is missing for the recycling, or "".
std::string MissingMaterial() {
    // Returns the first gap in the order of the list. Each charge must be a named item, since
    // std::get throws if it holds a currency.
    for (const Charge& stack : RecycledMaterials())
        if (stack.amount < 1)
            return std::get<std::string>(stack.what);
    return "";
}

// The kinds of gems in rows of five: strength, health, stamina, life and attack; the elements' attack, their spars and
// their defence; the rest.
constexpr int Kinds[GemKinds] = {4,  2,  5,  1,  6,  8,  9,  10, 11, 12, 18, 19, 20,
                                 21, 22, 13, 14, 15, 16, 17, 23, 25, 24, 3,  7};

// The gem's name without its level, which the page says: "体力宝石" for "九级体力宝石" and "体力宝石[神]".
std::string KindName(const Item& gem) {
    return std::string(Split(Split(gem.nickName, "[").front(), "级").back());
}

// Shows every kind of gem of that level, each with how many the bag holds.
void ShowGemGrid(Object& grid, int level) {
    for (int i = 0; i < GemKinds; i++) {
        Object& cell = grid.At("Gem" + numbers::Text(i));
        // Not every kind need exist at every level; the cell of a missing one is hidden, and shown
        // again when a later level has it.
        const Item* gem = FindGem(Kinds[i], level);
        cell.Show(gem != nullptr);
        if (!gem)
            continue;
        CellLook look = LookOf(*gem);
        double held = Held(gem->nickName);
        look.name = KindName(*gem);
        // A count of zero is left blank, but the cell can still be pressed.
        look.count = held > 0 ? QuantityText(held) : "";
        DrawCell(cell, look);
        // Holds the gem that FindGem returned and not a stack of the bag, so the press works for
        // gems the role doesn't own.
        cell.SetOnClick([gem] { AskForHighGem(*gem); });
    }
}

// ---- the questions before the exchanges

void AskToRecycle() {
    // While recycling is closed, the press explains the terms instead of asking.
    if (!IsMaterialRecyclingOpen())
        return Game().ShowTip(
            "300级以上每周可回收一次\n可把无用的材料回收成元宝\n1材料=1元宝，超出10亿元宝按10亿元宝算\n"
            "签到天数为5的倍数时重置");
    Game().Confirm("本次将按<color=red>1材料=1元宝</color>回收如下材料:\n" + Listed(RecycledMaterials(), "、") +
                       "\n预计获得 " + ConvertNum2(RecyclingIngots()) + " 元宝。",
                   RecycleMaterials);
}

void AskToConvertNotes() {
    Game().Confirm("把背包中的元宝票直接换成等价石胆，需要满心法可使用，并且背包留出足够的空间（建议元宝票特别特别多时"
                   "候再用，不够买的元宝将会被系统吃掉，比如石胆是72888，元宝票是140000，只会给一个）",
                   ConvertNotes);
}

void AskToConvertFood() {
    Game().Confirm("把背包中的食物(上锁的不计算，一次最多可兑换5000亿战功的食物，将不兑换的上锁即可)"
                   "直接换成等价石胆、玄星石，需要满心法可使用，并且背包留出足够的空间",
                   ConvertFood);
}

void AskToConvertStones() {
    Game().Confirm("是否消耗27333个玄星兑换成10833个极冰石胆\n<size=14>兑换全部时，不足27333的零头也会被收走</size>",
                   ConvertAllLots, "兑换全部");
    // Adds a second choice to the dialog that Confirm has just opened, so it has to come after it.
    Game().OfferInDialog("兑换1次", ConvertOneLot);
}

void AskToResplit() {
    Game().Confirm("把背包中的玄星石和极冰石胆按5：1的比例均匀分配", ResplitStones);
}

void AskForSand() {
    Game().Confirm("是否消耗1亿宝石积分兑换12颗" + ColouredName("星河紫砂"), BuySand);
}

void Exchange(int level) {
    Game().Confirm("是否消耗" + Listed(StrengthGemPrice(level), "") + "兑换\n\n" + GetQualityColor(StrengthGem(level)),
                   [level] { BuyStrengthGem(level); });
}

WornRow TierRow(int slot) {
    Piece piece = WornIn(slot);
    // An empty slot gives an empty row.
    if (!piece)
        return {};
    const TierStep* step = NextTier(*piece);
    std::string name = GetQualityColor(*piece);
    auto ask = [piece] { AskForTier(piece); };
    // A piece without a next step keeps its handler: the press ends in AskForTier, which tells the
    // player the reason.
    if (!step)
        return {piece, name, "该装备无法升级", ask};
    return {piece,
            name + " → " + step->to + "  <size=13>神佑" + OwnedOfNeeded(piece->Organ(), step->blessing) + "</size>",
            HeldOfNeeded(TierPrice(*step), "\n"), ask};
}
}

void ForgePanel::Start() {
    OnClick("Equipment", [this] {
        // Filled before it is shown, so that the window doesn't open with old rows.
        UpEquipment();
        Show("EquipmentPanel");
    });
    // The handlers run long after the loop, so they take the level by value.
    for (int level = FirstHighGem; level <= LastHighGem; level++)
        OnClick("Gem" + numbers::Text(level), [this, level] { GemChange(level); });
    OnClick("Clear", AskToRecycle);
    OnClick("Clear2", AskToConvertNotes);
    OnClick("Clear3", AskToConvertFood);
    OnClick("Clear4", AskToConvertStones);
    OnClick("Clear5", AskToResplit);
    OnClick("BuySand", AskForSand);
    for (int level = FirstHighGem; level <= LastStrengthGem; level++)
        OnClick("BuyGem" + numbers::Text(level), [level] { Exchange(level); });
}

void ForgePanel::Shown() {
    // Both windows are closed before Fill, which therefore skips them; each is filled when its
    // button opens it.
    Hide("EquipmentPanel");
    Hide("GemPanel");
    Fill();
}

void ForgePanel::Fill() {
    for (int level = FirstHighGem; level <= LastHighGem; level++) {
        int needed = RoleLevelForGem(level);
        bool open = Player::current->level >= static_cast<float>(needed);
        // A level that isn't open yet shows the role level it needs in place of its name, and
        // quality 0.
        DrawCell(At("Gem" + numbers::Text(level)),
                 {.mark = GradeMarks[level - FirstHighGem],
                  .name = open ? numbers::Text(level) + "级宝石" : numbers::Text(needed) + "级开放",
                  .quality = open ? level : 0});
    }
    ShowExchanges();
    // An open window is redrawn along with the page, so that its counts don't lag behind the bag.
    if (At("EquipmentPanel").IsShown())
        UpEquipment();
    if (At("GemPanel").IsShown())
        ShowGems();
}

void ForgePanel::ShowExchanges() {
    std::string missing = MissingMaterial();
    bool open = IsMaterialRecyclingOpen();
    // Disabled only when recycling is open but a material is missing. While it is closed the
    // button stays alive, because its press explains the terms.
    At("Clear").SetInteractable(!open || missing.empty());
    // The closed state is tested first, so a missing material is named only when recycling is
    // open.
    SetText("Clear/Note", !open              ? "301级起，每签到五次可回收一回"
                          : !missing.empty() ? "九种材料要齐全，还缺" + ColouredName(missing)
                                             : "九种材料，可换" + ConvertNum2(RecyclingIngots()) + "元宝");
    SetText("Clear2/Note", "430级、心法全满，元宝票" + OwnedOfNeeded(NotesValue(), LeastNotesValue));
    SetText("Clear4/Note", HeldOfNeeded({{StarStone, StarStonesPerLot}}) + "，换10833个极冰石胆");
    SetText("Clear5/Note", "现有玄星石" + ConvertNum2(Held(StarStone)) + "，极冰石胆" + ConvertNum2(Held(IceStone)));
    SetText("BuySand/Note", HeldOfNeeded({{Currency::GemPoints, SandPoints}}));
    for (int level = FirstHighGem; level <= LastStrengthGem; level++)
        SetText("BuyGem" + numbers::Text(level) + "/Note", HeldOfNeeded(StrengthGemPrice(level)));
}

void ForgePanel::UpEquipment() {
    ShowWornRows(At("EquipmentPanel"), TierRow);
}

void ForgePanel::GemChange(int level) {
    // A refused level returns before gemLevel changes, so the window keeps the level it had.
    if (int needed = RoleLevelForGem(level); Player::current->level < static_cast<float>(needed))
        return Game().ShowTip("需要" + numbers::Text(needed) + "级才可兑换");
    // Must be set before ShowGems, which reads it for the title, the terms and the grid.
    gemLevel = level;
    ShowGems();
    Show("GemPanel");
}

void ForgePanel::ShowGems() {
    SetText("GemPanel/Title", GetQualityColor(false, static_cast<float>(gemLevel), numbers::Text(gemLevel) + "级宝石"));
    SetText("GemPanel/Terms", HighGemTerms(gemLevel));
    ShowGemGrid(At("GemPanel"), gemLevel);
}
