/*
 * Draws the partner's bag as a paged grid, and the window that sets which qualities are salvaged.
 * A tab or page press goes through Grid to Fill, which picks the items or the pieces, sorts them
 * by the saved order and hands them to ShowCells. A press on a cell opens its details. Both
 * windows keep their choices in pc.log, so these outlast the window.
 */
#include "engine/Controls.h"
#include "engine/Lists.h"
#include "partner/PieceActions.h"
#include "partner/Pieces.h"
#include "partner/Words.h"
#include "partner/panels/Grid.h"
#include "partner/panels/ItemDetail2.h"
#include "partner/panels/PieceDetail.h"
#include "partner/panels/UIManager2.h"
#include "shell/Pages.h"

namespace partner {
namespace {

constexpr auto PiecesTab = "Equipment", FavouritesTab = "Collection";

struct ItemTab {
    std::string_view name, bigType;
    const char* whenEmpty;
};
// The favourites tab has no bigType of its own: OpenItems tells it by name and goes by the stack's
// mark instead. The pieces tab isn't listed, which is how Fill knows to draw equipment.
constexpr ItemTab ItemTabs[] = {{FavouritesTab, "", "点开一件物品，按收藏，它就会留在这里"},
                                {"Prop", "道具", "还没有道具\n洞府的灵石商店里有"},
                                {"Gem", "宝石", "还没有宝石\n副本会掉落，伙伴15级起灵石商店里也有"},
                                {"Material", "材料", "还没有材料\nBOSS会掉落，伙伴60级起灵石商店里也有"},
                                {"Book", "书籍", "还没有书籍\n伙伴25级起，洞府的灵石商店里有"},
                                {"Other", "其他", "还没有别的东西"}};

// How the bag is sorted, numbered as in the partner's settings.
enum Order { Usual = 1, ByLevel, ByQuality, ByKind };
struct OrderButton {
    const char *name, *label;
};
constexpr OrderButton OrderButtons[] = {{"Defalut", "默认"}, {"Level", "等级"}, {"Quality", "品质"}, {"Type", "类型"}};

// Sorts from high to low. The sort is stable, so stacks that tie keep the bag's order, and the
// usual order leaves the list untouched.
void Sort(std::vector<Stack>& stacks, int order) {
    auto by = [&](auto field) { std::ranges::stable_sort(stacks, std::greater{}, field); };
    if (order == ByLevel)
        by(&Item2::useLevel);
    else if (order == ByQuality)
        by(&Item2::quality);
    else if (order == ByKind)
        by(&Item2::bigType);
}

void Sort(std::vector<Piece>& pieces, int order) {
    // Sorting by ce first makes it the tie-breaker, since the second sort is stable: of two pieces
    // at level 30, the one with ce 500 stays ahead of the one with 400.
    auto by = [&](auto field) { std::ranges::stable_sort(pieces, std::greater{}, field); };
    by(&Equipment2::ce);
    if (order == ByLevel)
        by(&Equipment2::level);
    else if (order == ByQuality)
        by(&Equipment2::quality);
    else if (order == ByKind)
        by(&Equipment2::area);
}

class BagPage : public Grid {
public:
    void Start() override {
        // Wires the tabs and the page buttons, which would do nothing without this call.
        Grid::Start();
        OnClick("Return", [] { The<UIManager2>().SelectionDownFunction("Fight"); });
        OnClick("Sort", [this] { Show("SortPanel", !At("SortPanel").IsShown()); });
        for (int order = Usual; order <= ByKind; order++)
            At("SortPanel").At(OrderButtons[order - 1].name).OnClick([this, order] {
                Hide("SortPanel");
                ThePartner().pc.log.sort = order;
                ThePartner().RefreshAndSave();
            });
    }
    void Shown() override {
        Hide("SortPanel");
        // Opens on the favourites when at least one item is marked, so the player doesn't land on
        // an empty tab.
        OpenBag(std::ranges::any_of(ThePartner().bag.itemlist, &Item2::collcetion) ? FavouritesTab : PiecesTab);
    }
    void Fill() override {
        const Partner& p = ThePartner();
        // Counts entries and not units: a stack of 50 takes one place.
        std::size_t held = curSelect == PiecesTab ? p.bag.equipmentlist.size() : p.bag.itemlist.size();
        SetText("BagSize", "背包：" + std::to_string(held) + "/" + Text(p.pc.maxBag));
        Show("Return", The<UIManager2>().oldSelect != node.name);
        // The clamp keeps OrderButtons[present - 1] inside the table when the saved number is out
        // of range, such as 0.
        DrawOrders(std::clamp<int>(p.pc.log.sort, Usual, ByKind));
        if (const ItemTab* tab = FindIn(ItemTabs, curSelect, &ItemTab::name))
            OpenItems(*tab);
        else
            OpenEquipment();
    }

private:
    void DrawOrders(int present) {
        Object& orders = At("SortPanel");
        for (int order = Usual; const auto& [name, label] : OrderButtons)
            orders.At(name).SetText(std::string(label) + (order++ == present ? "(当前)" : ""));
        HighlightTab(orders, OrderButtons[present - 1].name);
    }

    void OpenItems(const ItemTab& tab) {
        auto stacks = ThePartner().bag.StacksWhere([&](const Item2& stack) {
            return tab.name == FavouritesTab ? stack.collcetion : stack.bigType == tab.bigType;
        });
        Sort(stacks, ThePartner().pc.log.sort);
        ShowCells(stacks.size(), tab.whenEmpty, [&](Object& cell, std::size_t entry) {
            DrawCell(cell, LookOf(*stacks[entry]));
            // Keeps the id and not the entry number, which would point at another stack once the
            // bag or its order changes.
            cell.SetOnClick([id = stacks[entry]->id] { The<ItemDetail2>().Open(id); });
        });
    }

    void OpenEquipment() {
        const PlayerCopy& pc = ThePartner().pc;
        // A copy, so sorting for display leaves the bag's own list in its order.
        auto pieces = ThePartner().bag.equipmentlist;
        Sort(pieces, pc.log.sort);
        ShowCells(pieces.size(), "还没有多余的装备\n关卡的怪物和修炼都会掉落", [&](Object& cell, std::size_t entry) {
            CellLook look = LookOf(*pieces[entry]);
            // The arrow needs all three: the comparison is switched on, the piece beats the worn
            // one, and the partner may wear it.
            if (pc.log.contrast && BeatsWorn(pc, *pieces[entry]) && MayWear(pc, *pieces[entry]))
                look.corner += Red("<b>↑</b>");
            DrawCell(cell, look);
            cell.SetOnClick([piece = pieces[entry]] { The<PieceDetail>().Open(piece); });
        });
    }
};

// The window in which pieces are salvaged by quality: all at once, or each as soon as it drops.
class SetBagPanel : public Page {
public:
    void Start() override {
        for (int quality = 1; quality <= BestQuality; quality++) {
            // A press salvages that quality at once, while the toggle in the same row goes to
            // SetClearEquipment with its new state.
            Row(quality).OnClick([quality] { Clear(ThePartner(), quality); });
            Automatic(quality).onChange.Add([quality](bool on) { SetClearEquipment(ThePartner(), quality, on); });
        }
        // Despite its name this is no quality row: it switches the arrows that OpenEquipment draws
        // on better pieces.
        OnClick("Clear100", [] {
            ThePartner().pc.log.contrast = !ThePartner().pc.log.contrast;
            ThePartner().RefreshAndSave();
        });
    }
    void Fill() override {
        const LogSetting2& settings = ThePartner().pc.log;
        for (int quality = 1; quality <= BestQuality; quality++) {
            Row(quality).At("Count").SetText(Text(CountToClear(ThePartner(), quality)));
            // Qualities count from 1 and clearlist from 0, so quality 1 reads entry 0.
            Automatic(quality).SetQuietly(settings.clearlist[quality - 1]);
        }
        SetText("Clear100", settings.contrast ? "点击关闭战力对比" : "点击开启战力对比");
    }

private:
    Object& Row(int quality) { return At("Clear" + Text(quality)); }
    Toggle& Automatic(int quality) { return *Row(quality).At("Toggle").Get<Toggle>(); }
};

const Registered<BagPage> bag{"Knapsack2"};
const Registered<SetBagPanel> settings{"SetBagPanel"};

}
}
