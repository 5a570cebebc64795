/*
 * Shows the role's bag page by page: a tab chooses what is listed, the role's settings choose the
 * order, and pressing a cell opens the detail panel. Opening a tab, sorting and turning a page
 * reach Redraw through ShowFromTop, while Update calls it when the bag's fingerprint has changed.
 * Redraw reads the bag and the settings afresh, so they have to be changed before it is called.
 */
#include "inventory/KnapsackPanel.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "inventory/BetterPieces.h"
#include "inventory/ItemDetail.h"
#include "inventory/ItemSlot.h"
#include "model/NumberFormat.h"
#include "model/Player.h"
#include "model/PowerWithoutGems.h"
#include "model/World.h"
#include "shell/PagedList.h"
#include "shell/Pages.h"
#include <algorithm>

namespace {
constexpr float ItemCapacity = 500;

struct TabButton {
    const char* name; // in the second bar
    KnapsackPanel::Tab tab;
    const char* whenEmpty;
};
// Each value of Tab needs a row here, because ButtonOf uses the row it finds without a check.
constexpr TabButton Tabs[] = {
    {"Hot", KnapsackPanel::FavouriteTab, "点开一件物品，按右上方的星星，它就会留在这里"},
    {"Equipment", KnapsackPanel::EquipmentTab, "还没有多余的装备\n打怪会掉落，洞府里也能打造"},
    {"Prop", KnapsackPanel::PropTab, "还没有道具\n打怪、签到和商城都能得到"},
    {"Gemstone", KnapsackPanel::GemTab, "还没有宝石\n打怪会掉落，原石里也能开出来"},
    {"Pet", KnapsackPanel::PetTab, "还没有宠物用品"},
    {"Material", KnapsackPanel::MaterialTab, "还没有材料\n副本和BOSS会掉落"},
    {"Book", KnapsackPanel::BookTab, "还没有书籍\nBOSS会掉落，商城里也有"},
    {"Other", KnapsackPanel::OtherTab, "还没有别的东西"},
};

const TabButton& ButtonOf(KnapsackPanel::Tab tab) {
    return *std::find_if(std::begin(Tabs), std::end(Tabs), [&](const TabButton& button) { return button.tab == tab; });
}

// The ways to sort, numbered as in the role's settings.
enum Order { QualityUp = 1, QualityDown, KindUp, KindDown, PowerUp, PowerDown };

// The first button has no number, so each further one lies one behind its order: QualityDown is 2
// and belongs to "ShopItem (1)", PowerDown is 6 and belongs to "ShopItem (5)".
std::string OrderButton(int order) {
    return order == QualityUp ? "ShopItem" : "ShopItem (" + numbers::Text(order - 1) + ")";
}

// Stacks have no power, so both orders by power fall back to quality.
float SortValue(const Item& stack, int order) {
    return order == KindUp || order == KindDown ? stack.madeType : stack.quality;
}

float SortValue(const Equipment& piece, int order) {
    if (order == PowerUp || order == PowerDown)
        return PowerWithoutGems(piece);
    return order == KindUp || order == KindDown ? piece.madeType : piece.quality;
}

template <class T>
void Sort(std::vector<std::shared_ptr<T>>& list, int order) {
    // For stacks PowerDown sorts upwards like QualityUp, which is the button that Redraw
    // highlights in that case.
    bool down = order == QualityDown || order == KindDown || (order == PowerDown && std::is_same_v<T, Equipment>);
    // Stable, so things with equal values keep their order and don't jump about between two
    // redraws.
    std::stable_sort(list.begin(), list.end(), [&](const auto& a, const auto& b) {
        float first = SortValue(*a, order), second = SortValue(*b, order);
        return down ? first > second : first < second;
    });
}

std::string Filled(std::size_t count, float capacity) {
    return numbers::Text(static_cast<int>(count)) + "/" + numbers::Text(capacity);
}

// Wears the piece if that makes the role stronger. What a piece adds to the role depends on all the others, so this
// tries it on instead of comparing it with the worn one.
void WearIfStronger(Player& role, const std::shared_ptr<Equipment>& piece) {
    float before = role.ce2;
    // Has to be fetched before Wear puts the new piece into the slot.
    auto worn = role.equipmentlist[piece->WornAt()];
    // Falling from 1000 to 950 puts the old piece back on; a tie keeps the new one. A slot without
    // a piece, or with one that has an empty id, has nothing to go back to.
    if (role.bag.Wear(piece) && role.ce2 < before && worn && !worn->id.empty())
        role.bag.Wear(worn);
}

// From this many digits on there is no room for a mark beside them, so it is put below.
constexpr std::size_t DigitsOfALine = 8;

CellLook BagCellLook(const Item& stack) {
    CellLook look = LookOf(stack);
    // An empty count means that the cell shows none, and it stays that way. Otherwise the whole
    // number replaces the text from LookOf.
    if (!look.count.empty())
        look.count = numbers::WholeText(stack.Count());
    // Measured after the replacement above: with seven characters the mark stays beside the count,
    // with eight it moves to the next line.
    if (look.count.size() >= DigitsOfALine && !look.corner.empty())
        look.corner.insert(0, "\n");
    return look;
}

// The look of a piece in the bag. It tells which of dozens of pieces with the same name are worth a look.
CellLook BagCellLook(const Equipment& piece) {
    CellLook look = LookOf(piece);
    // Being too high for the role comes first, so a piece that can't be worn yet is never marked
    // as stronger.
    if (IsTooHigh(*Player::current, piece))
        look.count += "<color=#f08a7a>" + numbers::Text(piece.level) + "级</color>";
    else if (BeatsWorn(*Player::current, piece))
        look.count += "<color=#8fd0bb>更强↑</color>";
    return look;
}

// A number that changes with every piece and every count, but not with their order.
std::size_t Fingerprint(const Knapsack& bag) {
    // A sum doesn't depend on the order, which matters because ShowPieces sorts the bag's own
    // list: otherwise each sorting would look like a change. The 1 added to a count's hash keeps a
    // stack in the sum even if that hash is 0.
    std::size_t sum = 0;
    for (const auto& piece : bag.equipmentList)
        sum += std::hash<std::string>()(piece->id);
    for (const auto& stack : bag.itemList)
        sum += std::hash<std::string>()(stack->id) * (1 + std::hash<double>()(stack->Count()));
    return sum;
}
}

// Redraws the page after changes from outside: the fights that go on behind it fill the bag, and clear it when it is
// full.
void KnapsackPanel::Update() {
    // Redraw stores the new fingerprint, so one change is drawn once.
    if (Fingerprint(Player::current->bag) != drawn)
        Redraw();
}

void KnapsackPanel::Open() {
    // Choosing the tab here avoids the hint about missing favourites that OpenKnapsack would give.
    bool favourites = !Player::current->mo->hotNick.empty();
    OpenKnapsack(favourites ? FavouriteTab : EquipmentTab);
}

void KnapsackPanel::Enter() {
    // Anything above that was added by bags of holding.
    float& capacity = Player::current->log->maxItemBagCount;
    // Written back to the role's settings: 300 becomes 500, while 650 stays.
    capacity = std::max(capacity, ItemCapacity);

    Object& bar = Bar();
    // The buttons keep a reference to their row, which is fine because Tabs lives as long as the
    // program.
    for (const TabButton& button : Tabs)
        bar.At(button.name).OnClick([this, &button] {
            ItemDetail::instance->Close();
            OpenKnapsack(button.tab);
        });
    // Binds the six orders; the seventh button, "ShopItem (6)", isn't an order and is bound below.
    for (int order = QualityUp; order <= PowerDown; order++)
        OnClick("Orderby/" + OrderButton(order), [this, order] {
            Player::current->log->orderbyarticle = order;
            OpenKnapsack(tab);
        });
    OnClick("Orderby/ShopItem (6)", [this] { WearBest(); });
    OnClick("Up", [this] { ShowFromTop(page - 1); });
    OnClick("Down", [this] { ShowFromTop(page + 1); });
}

void KnapsackPanel::OpenKnapsack(Tab shown) {
    // Only a hint: the empty favourites tab is opened all the same.
    if (shown == FavouriteTab && Player::current->mo->hotNick.empty())
        Game().ShowTip("你还没有收藏物品\n可在查看物品界面点击右上方的星星图标进行收藏");
    tab = shown;
    ShowFromTop(0);
    // "Empty" is set by the redraw within ShowFromTop, so it can't be tested earlier.
    if (tab != EquipmentTab && At("Empty").IsShown())
        Game().ShowRollTip("背包里没有此种类型的物品");
}

void KnapsackPanel::ShowFromTop(int newPage) {
    page = newPage;
    At("Viewport").Get<ScrollView>()->ScrollTo(0);
    Redraw();
}

void KnapsackPanel::Redraw() {
    const LogSetting& log = *Player::current->log;
    // Taken before the page is drawn and independent of the sorting below, so Update finds a
    // difference only after a real change.
    drawn = Fingerprint(Player::current->bag);
    bool pieces = tab == EquipmentTab;
    HighlightTab(Bar(), ButtonOf(tab).name);
    // The order is shared by all tabs. If power was chosen for the pieces, the stacks' tabs show
    // the first button as active and leave the setting alone.
    bool byPower = log.orderbyarticle >= PowerUp;
    HighlightTab(At("Orderby"), OrderButton(byPower && !pieces ? QualityUp : log.orderbyarticle));
    for (const char* forPieces : {"Orderby/ShopItem (4)", "Orderby/ShopItem (5)", "Orderby/ShopItem (6)"})
        Show(forPieces, pieces);
    SetText("Max", pieces ? Filled(Player::current->bag.equipmentList.size(), log.maxBagCount)
                          : Filled(Player::current->bag.itemList.size(), log.maxItemBagCount));
    if (pieces)
        ShowPieces();
    else
        ShowStacks();
    ItemDetail::instance->RefreshCount();
}

void KnapsackPanel::ShowPieces() {
    // Sorts the bag itself, unlike ShowStacks, which sorts a list of its own. The new order
    // therefore remains in the bag.
    Sort(Player::current->bag.equipmentList, Player::current->log->orderbyarticle);
    ShowThings(Player::current->bag.equipmentList,
               [](const auto& piece) { ItemDetail::instance->ShowEquipment(piece, ItemState::Knapsack); });
}

void KnapsackPanel::ShowStacks() {
    const auto& favourites = Player::current->mo->hotNick;
    std::vector<std::shared_ptr<Item>> stacks;
    std::copy_if(Player::current->bag.itemList.begin(), Player::current->bag.itemList.end(), std::back_inserter(stacks),
                 [&](const auto& stack) {
                     // Favourites are matched by name across all kinds; the other tabs compare the
                     // item's bigtype with the tab's number, so the values of Tab can't be changed
                     // freely.
                     return tab == FavouriteTab
                                ? std::find(favourites.begin(), favourites.end(), stack->nickName) != favourites.end()
                                : numbers::ToInt(stack->bigtype) == tab;
                 });
    Sort(stacks, Player::current->log->orderbyarticle);
    ShowThings(stacks, [](const auto& stack) { ItemDetail::instance->ShowItem(stack, ItemState::Knapsack); });
}

template <class T, class Press>
void KnapsackPanel::ShowThings(const std::vector<std::shared_ptr<T>>& things, Press open) {
    Show("Viewport", !things.empty());
    Show("Empty", things.empty());
    SetText("Empty", ButtonOf(tab).whenEmpty);
    ShowPageWithButtons(node, "Viewport/Content/KnapsackItem", static_cast<int>(things.size()), page,
                        [&](Object& slot, int entry) {
                            const auto& thing = things[static_cast<std::size_t>(entry)];
                            DrawCell(slot, BagCellLook(*thing));
                            // The press keeps its own pointer to the thing, so it still opens the
                            // right one after the list has been sorted or changed.
                            slot.SetOnClick([thing, open] { open(thing); });
                        });
    // Reads the buttons as the call above left them. With neither shown there is a single page,
    // and its number is left out; page counts from 0, the text from 1.
    bool pages = At("Up").IsShown() || At("Down").IsShown();
    SetText("Page", pages ? "第" + numbers::Text(page + 1) + "页" : "");
}

void KnapsackPanel::WearBest() {
    Player& role = *Player::current;
    float before = role.ce2;
    auto pieces = Player::current->bag.equipmentList; // the bag changes on the way
    // BeatsWorn is asked anew for each piece, against what the role wears by then, and only picks
    // candidates. WearIfStronger decides by the role's actual power.
    for (const auto& piece : pieces)
        if (BeatsWorn(role, *piece))
            WearIfStronger(role, piece);
    float gained = role.ce2 - before;
    Game().ShowTipALL((gained > 0 ? "一键装备完毕，战力提升 " : "一键装备完毕，战力降低 ") + ConvertNum3_ALL(gained));
    // Set before the tab is opened again, so that the redraw already uses it, and before saving,
    // so that it is kept.
    role.log->orderbyarticle = PowerDown;
    Game().SaveGame(false);
    ItemDetail::instance->Close();
    OpenKnapsack(tab);
}
