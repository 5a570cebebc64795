/*
 * Keeps the tab and page of a grid and moves between them. Each move ends in the derived page's
 * Fill, which must call ShowCells, as that draws the cells and sets lastPage for the next turn.
 */
#include "partner/panels/Grid.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "shell/PagedList.h"
#include "shell/Pages.h"

namespace partner {

void Grid::Start() {
    WirePages(At("TopFunction"), [this](const std::string& tab) { OpenBag(tab); });
    OnClick("UpPage", [this] { Turn(-1); });
    OnClick("DownPage", [this] { Turn(1); });
}

void Grid::OpenBag(const std::string& tab) {
    // Set before TurnTo, because the Fill it runs chooses the entries by this tab.
    curSelect = tab;
    HighlightTab(At("TopFunction"), tab);
    TurnTo(0);
}

void Grid::Turn(int step) {
    // Pages count from 0, so on page 0 a step of -1 gives -1 and is turned down with a toast.
    if (page + step < 0)
        return ThePartner().world.ShowToast("已经是第一页了");
    if (page + step > lastPage)
        return ThePartner().world.ShowToast("已经是最后一页了");
    TurnTo(page + step);
}

void Grid::TurnTo(int wanted) {
    page = wanted;
    // A new page starts at its top, not where the last one was scrolled to.
    At("PropGroup").Get<ScrollView>()->ScrollTo(0);
    Fill();
}

void Grid::ShowCells(std::size_t count, const std::string& whenEmpty,
                     const std::function<void(Object&, std::size_t)>& fill) {
    Show("Empty", count == 0);
    SetText("Empty", whenEmpty);
    lastPage = FillPage(node, "PropGroup/Image_", static_cast<int>(count), page,
                        [&](Object& cell, int entry) { fill(cell, static_cast<std::size_t>(entry)); });
    // Dimmed, not disabled: a press on them tells the player that this is the first or last page.
    Layouter::SetStyles(At("UpPage"), page > 0 ? "" : "quiet");
    Layouter::SetStyles(At("DownPage"), page < lastPage ? "" : "quiet");
}

}
