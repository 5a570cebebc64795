/*
 * Runs the crafting page, from the dropdowns to the finished pieces. Fill shows what the current
 * choice would make and cost, while Order turns the same choice into a CraftOrder for Preview and
 * Make. Make checks the bag and the cloth and then starts MakeEquipment, a coroutine that crafts
 * piece by piece and pauses at intervals. The buttons for work on worn pieces are passed on to the
 * WornList inside the page.
 */
#include "equipment/Workshop.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "equipment/GemMerchant.h"
#include "equipment/Price.h"
#include "equipment/WornList.h"
#include "inventory/BetterPieces.h"
#include "inventory/ItemDetail.h"
#include "inventory/ItemSlot.h"
#include "model/Batch.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Tags.h"
#include "progression/Looks.h"
#include "shell/TypedNumber.h"

namespace {
constexpr int LargestBatch = 9999; // the screen is blocked while it runs
constexpr int PiecesBetweenPauses = 50;
constexpr double Pause = 0.5;
constexpr int TopStars = 9;
constexpr float FirstArtifactLevel = 160;
constexpr auto NoMoreComposing = "宝石合成已经取消，升级或者兑换可以把背包中的宝石<color=red>全部分解</color>，再点击"
                                 "<color=red>洞府》奇遇》宝石商人</color>进行操作。\n"
                                 "分解宝石将返还<color=red>100%积分</color>";

const Registered<Workshop> registered{"Workshop"};

std::vector<std::string> LevelEntries() {
    std::vector<std::string> entries;
    // Entry 0 stands for the first band, entry 1 for the second and so on; ChosenBand relies on
    // this to turn an index back into a level. The list is empty while the highest level lies
    // below the first band, which Order checks for.
    for (int level = LevelsPerBand; level <= HighestCraftLevel(); level += LevelsPerBand)
        entries.push_back(numbers::Text(level) + "级");
    return entries;
}

// The entries of the dropdown "Material": the cloths, then the exchange of each.
std::vector<std::string> MaterialEntries() {
    std::vector<std::string> entries;
    // The cloths must come first and both halves must have ClothGrades entries, because Fill,
    // ChooseMaterial and Order derive the grade and the use from the index alone.
    for (const char* use : {"", "兑换玄星石"})
        for (int grade = 1; grade <= ClothGrades; grade++)
            entries.push_back(ClothName(grade) + use);
    return entries;
}

// Tells the level of the piece that will be made, in red if the role can't wear it yet. Most are a few levels above
// their band.
std::string CraftedLevelText(const CraftOrder& order) {
    Piece piece = BestOf(order);
    if (!piece)
        return "";
    std::string level = numbers::Text(piece->level) + "级";
    return IsTooHigh(*Player::current, *piece) ? Red(level + "才穿得上") : "做出来是" + level;
}

int BatchSize() {
    // The number is typed on the settings page, not here, and is read anew on each call.
    const auto& typed = OnCanvas("Other/Set/Viewport/Content/MakeEquipment/InputField").Get<InputField>()->Get();
    return std::clamp(TypedCount(typed), 1, LargestBatch);
}

// What a full bag has sold to make room for new pieces.
struct Sales {
    std::ptrdiff_t pieces = 0;
    double gold = 0;
};

Piece CraftAndCount(const CraftOrder& order, Sales& sales) {
    const Player& role = *Player::current;
    auto pieces = std::ssize(role.bag.equipmentList);
    double gold = role.Gold();
    Piece piece = Craft(order);
    // Works out the sold pieces from the bag's size: with 200 pieces before, one made and 171
    // after, 200 + 1 - 171 = 30 were sold. If nothing was made, the 1 drops out.
    sales.pieces += pieces + (piece ? 1 : 0) - std::ssize(role.bag.equipmentList);
    sales.gold += role.Gold() - gold;
    return piece;
}
}

void Workshop::Start() {
    At("Material").Get<Dropdown>()->SetOptions(MaterialEntries());
    // ChooseMaterial calls Fill itself, so this dropdown needs no second handler for that.
    At("Material").Get<Dropdown>()->onChange.Add([this](int entry) { ChooseMaterial(entry); });
    for (const char* dropdown : {"Level", "Type"})
        At(dropdown).Get<Dropdown>()->onChange.Add([this](int) { Fill(); });
    OnClick("View", [this] { Preview(); });
    OnClick("Make", [this] { Make(); });

    WornList* list = At("SelectEquipment").Get<WornList>();
    OnClick("ReMake", [list] { list->ReMake(); });
    OnClick("GodEquipment", [list] { list->MakeGod(); });
    OnClick("MakeSuit", [list] { list->MakeSuit(); });
    OnClick("ArtifactChange", [this] { ArtifactChange(); });
    OnClick("GemCompose", [] { Game().ShowTip(NoMoreComposing); });
    OnClick("OtherCompose", [] { Game().ShowTip("暂未开放"); });
    OnClick("ClearGemstone/OneGem", [this] { ComposeGems(Chosen("ClearGemstone/Dropdown") + 1); });
}

void Workshop::Shown() {
    Dropdown& levels = *At("Level").Get<Dropdown>();
    levels.SetOptions(LevelEntries());
    // Selects the highest band. The dropdowns are set quietly so that their handlers don't run
    // while the others still hold old choices; the one Fill at the end covers them all.
    levels.SetQuietly(HighestCraftLevel() / LevelsPerBand - 1);
    for (const char* dropdown : {"Type", "Material"})
        At(dropdown).Get<Dropdown>()->SetQuietly(0);
    Hide("SelectEquipment");
    Hide("BuyGodEquipment");
    Fill();
}

int Workshop::Chosen(const char* dropdown) {
    return At(dropdown).Get<Dropdown>()->Index();
}

int Workshop::ChosenBand() {
    return (Chosen("Level") + 1) * LevelsPerBand;
}

void Workshop::Fill() {
    // The remainder maps an exchange entry to the cloth it belongs to, so the page still shows a
    // valid grade when one is chosen.
    int grade = Chosen("Material") % ClothGrades + 1, size = BatchSize();
    Equipment least;
    least.madeType = static_cast<float>(Chosen("Type"));
    // Has to run before the slot and the text below use the sample piece, which stands for the
    // lowest quality this cloth gives.
    least.GetQualityName(grade);
    ShowInSlot(At("Cell"), least);
    SetText("Stars", "至少 " + GetQualityColor(false, static_cast<float>(grade), least.qualityName));
    SetText("Wearable", CraftedLevelText({Chosen("Type"), ChosenBand(), grade}));
    ShowPrice(At("Price"), *Player::current, ClothName(grade), size);
    SetText("Make", size > 1 ? "制作" + numbers::Text(size) + "件" : "制作");
}

void Workshop::ChooseMaterial(int entry) {
    Fill();
    if (entry >= ClothGrades)
        CallMat(entry - ClothGrades + 1);
}

std::optional<CraftOrder> Workshop::Order() {
    if (At("Level").Get<Dropdown>()->Options().empty())
        Game().ShowTip("10级以上才可以制作装备");
    else if (Chosen("Material") >= ClothGrades)
        Game().ShowTip("现在选的是兑换玄星石\n请先选择一种棉布作为材料");
    else
        return CraftOrder{Chosen("Type"), ChosenBand(), Chosen("Material") + 1};
    return std::nullopt;
}

void Workshop::Preview() {
    auto order = Order();
    if (!order)
        return;
    Game().ShowRollTip("<color=#00ff00>洞府>设置可以开启批量制作装备模式</color>");
    ItemDetail::instance->Preview(BestOf(*order));
    // The comparison appears only if the slot is filled.
    if (Piece worn = WornIn(order->slot))
        ItemDetail::instance->CompareWith(*worn, ItemState::OnBody);
}

void Workshop::Make() {
    auto order = Order();
    if (!order || RefusesFullBag())
        return;
    std::string cloth = ClothName(order->cloth);
    if (Held(cloth) < 1)
        return Game().ShowTip("你还没有" + ColouredName(cloth));
    // Held cloth limits the batch: 500 typed with 120 in the bag makes 120. The check above
    // ensures that at least one can be made.
    Run(MakeEquipment(*order, std::min(BatchSize(), numbers::ToInt(Held(cloth)))));
}

// Takes the order by value because the coroutine goes on after Make has returned and its local
// order is gone.
Task Workshop::MakeEquipment(CraftOrder order, int size) {
    // This and the switch below live in the coroutine's frame, so they hold across the pauses and
    // end however the loop is left.
    InputBlocked blocked;
    ScopedSwitch silentSales(World::selllog, false);
    int made = 0;
    Sales sales;
    while (made < size) {
        // Craft may sell pieces and still return none, so the sales are counted before the result
        // is checked.
        Piece piece = CraftAndCount(order, sales);
        if (!piece)
            break;
        // In a batch only pieces with the top number of stars get a message of their own.
        if (size == 1 || piece->Stars() == TopStars)
            Game().ShowRollTip("得到 " + GetQualityColor(*piece));
        // Counts the piece, and goes on without a break unless the count is a multiple of 50. At
        // such a break 50 of 120 shows as 41.67%.
        if (++made % PiecesBetweenPauses != 0)
            continue;
        Game().ShowRollTip("已经制作完成" + numbers::Fixed(100.0 * made / size, 2) + "%");
        Game().SaveGame(false);
        Fill();
        // Gives control back to the game, so that the messages and the refreshed page can be drawn
        // before the next 50.
        co_await RealSeconds(Pause);
    }
    if (made > 0) {
        Game().Stamp(SealKind::Success);
        Game().ShowRollTip("制作成功，消耗 " + ClothName(order.cloth) + "+" + numbers::Text(made) + "个");
    }
    if (sales.pieces > 0) // in a dialog too: the toasts of the best pieces leave no room
        Game().ShowTipALL("背包放不下，按清理背包的设置卖掉了" + numbers::Text(sales.pieces) + "件装备\n获得金币" +
                          ConvertNum2(sales.gold) + (made < size ? "\n背包已满，请及时清理" : ""));
    Fill();
}

void Workshop::ArtifactChange() {
    if (Player::current->level < FirstArtifactLevel)
        return Game().ShowRollTip("制作门派神器需要160级");
    Show("BuyGodEquipment");
}
