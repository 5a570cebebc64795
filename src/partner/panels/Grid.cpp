#include "partner/panels/Grid.h"
#include "engine/Controls.h"
#include "shell/PagedList.h"
#include "shell/Pages.h"

namespace partner {

void Grid::Start() {
    WirePages(At("TopFunction"), [this](const std::string& tab) { OpenBag(tab); });
    OnClick("Up", [this] { TurnTo(page - 1); });
    OnClick("Down", [this] { TurnTo(page + 1); });
}

void Grid::OpenBag(const std::string& tab) {
    curSelect = tab;
    ChooseTab(At("TopFunction"), tab);
    TurnTo(0);
}

void Grid::TurnTo(int wanted) {
    page = wanted;
    At("PropGroup").Get<ScrollView>()->ScrollTo(0);
    Fill();
}

void Grid::ShowCells(std::size_t count, const std::string& whenEmpty,
                     const std::function<void(Object&, std::size_t)>& fill) {
    Show("Empty", count == 0);
    SetText("Empty", whenEmpty);
    ShowPage(node, "PropGroup/Image_", static_cast<int>(count), page,
             [&](Object& cell, int entry) { fill(cell, static_cast<std::size_t>(entry)); });
}

}
