/*
 * Shows a ranking in pages of 50 rows. Set replaces the standings and Turn changes the page; both
 * end in Draw, which fills everything from these two. The row objects are made when first needed
 * and used again by later draws.
 */
#include "online_events/StandingsView.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "online_events/Entrant.h"
#include "shell/PagedList.h"

namespace {
constexpr int RowsAPage = 50;
const Registered<StandingsView> registered{"StandingsView"};
}

void StandingsView::Start() {
    OnClick("Rows/Up", [this] { Turn(-1); });
    OnClick("Rows/Down", [this] { Turn(1); });
}

void StandingsView::Set(Standings newer) {
    standings = std::move(newer);
    Draw();
}

void StandingsView::Turn(int pages) {
    page += pages;
    Draw();
    node.GetBelow<ScrollView>()->ScrollTo(0);
}

void StandingsView::Draw() {
    int listed = static_cast<int>(std::min(standings.places.size(), standings.longest));
    SetText("Heading", standings.heading);
    SetText("Own", standings.OwnLine());
    SetText("Empty", standings.empty);
    Show("Empty", listed == 0);
    // `rows` counts the rows made so far, so only missing ones are added: after a list of 20, one
    // of 70 creates rows 20 to 49.
    for (; rows < std::min(listed, RowsAPage); rows++)
        At("Rows").CreateFrom("Events/Place").name = "Place" + numbers::Text(rows);
    // `entry` counts through the whole list, so the second page begins with number 51.
    ShowPage(At("Rows"), "Place", listed, page, [this](Object& row, int entry) {
        const Standings::Place& place = standings.places[entry];
        row.At("Number").SetText(numbers::Text(entry + 1));
        row.At("Name").SetText(Untagged(place.name));
        row.At("Note").SetText(place.note);
        row.At("Value").SetText(place.value);
        Layouter::SetStyles(row, place.own ? "place chosen" : "place");
    });
    // New rows join the same parent as this button, so its place among them is set again after
    // each draw.
    At("Rows/Down").ToFront();
}
