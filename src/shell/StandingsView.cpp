/*
 * Draws a ranking as a scrolling list with pages of up to 50 rows. Set and Turn only change the
 * state and then call Draw, which rebuilds the whole view from it; the page is kept when a new
 * ranking arrives, as far as it still exists.
 */
#include "shell/StandingsView.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "model/Tags.h"
#include "shell/Medal.h"
#include "shell/PagedList.h"

namespace {
constexpr int RowsPerPage = 50;
constexpr auto Rows = "Viewport/Content";
const Registered<StandingsView> registered{"StandingsView"};
}

void StandingsView::Start() {
    At(Rows).At("Up").OnClick([this] { Turn(-1); });
    At(Rows).At("Down").OnClick([this] { Turn(1); });
}

void StandingsView::Set(Standings newer) {
    standings = std::move(newer);
    Draw();
}

void StandingsView::Turn(int pages) {
    // May leave the list for a moment; Draw brings it back into range through ShowPageWithButtons.
    page += pages;
    Draw();
    node.GetBelow<ScrollView>()->ScrollTo(0);
}

void StandingsView::Draw() {
    int listed = static_cast<int>(std::min(standings.places.size(), standings.mostListed));
    Object& list = At(Rows);
    list.At("Text").SetText(standings.heading + "\n<color=#8fd0bb>" + standings.OwnLine() + "</color>");
    SetText("Empty", standings.empty);
    Show("Empty", listed == 0);
    // Rows are made when first needed and then reused: 10 entries make 10, and a later 100 make 40
    // more. Their names must run on from "Place0", as the paging counts them.
    for (; rows < std::min(listed, RowsPerPage); rows++)
        list.CreateFrom("Standings/Place").name = "Place" + numbers::Text(rows);
    // `entry` counts across pages, so the first row of the second page gets 50 and shows place 51.
    // It stays below `listed`, and so within `places`.
    ShowPageWithButtons(list, "Place", listed, page, [this](Object& row, int entry) {
        const Standings::Place& place = standings.places[entry];
        ShowMedal(row.At("Number"), entry + 1);
        row.At("Name").SetText(Untagged(place.name));
        row.At("Note").SetText(place.note);
        row.At("Value").SetText(place.value);
        Layouter::SetStyles(row, place.own ? "place chosen" : "place");
    });
    list.At("Down").ToFront();
}
